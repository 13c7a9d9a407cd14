import { readFile } from '@shell/files'
import { upload } from '@shell/network'
import { apiAddress, http } from '@/utils/network/http'
import { OTHER_LOGIN } from '@/utils/network/readError'
import { session } from '@/utils/session/session'

const FAILED = '上传失败'

/** Its message is for the user. */
export class UploadFailure extends Error {}

/** Sends a temporary file through the server's own upload. Resolves to the stored path. */
export async function uploadFile(path: string, scene: string): Promise<string> {
  const { generation } = session
  const reply = await upload({
    url: apiAddress('upload/upload_file'),
    file: await readFile(path),
    headers: { Authorization: session.userToken() },
    fields: { scene },
  }).catch(() => Promise.reject(new UploadFailure('未知错误')))
  if (generation !== session.generation) throw OTHER_LOGIN
  if (reply.status !== 200 || !http.isObject(reply.data)) throw new UploadFailure(FAILED)
  const { code, message, data } = reply.data
  if (code !== 'succ') throw new UploadFailure(String(message || FAILED))
  if (!http.isObject(data) || typeof data.fileId !== 'string') throw new UploadFailure(FAILED)
  return data.fileId
}
