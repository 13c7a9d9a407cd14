import { randomUUID } from 'node:crypto'
import type { Service } from '../app'
import { readForm } from '../input'
import { etagOf } from '../storage'

/** Accepts message attachments and stores them with all other uploads. */
const chatFiles: Service = (app, { world: { chat }, storage }) => {
  app.post('/im/files', async c => {
    if (!chat.isSigned(c.req.header('authorization') ?? '')) return c.json({ message: '聊天签名无效' }, 403)
    const file = (await readForm(c)).file
    if (!(file instanceof File)) return c.json({ message: '没有文件' }, 400)
    const url = `chat/${randomUUID()}${/\.\w{1,8}$/.exec(file.name)?.[0] ?? ''}`
    await storage.keep(url, {
      body: file,
      type: file.type || 'application/octet-stream',
      etag: await etagOf(file),
      metadata: {},
    })
    return c.json({ url })
  })
}

export default chatFiles
