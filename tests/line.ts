import { once } from 'node:events'
import { connect, createServer, type AddressInfo } from 'node:net'

/** A line to the server that answers some requests by itself. */
export async function startLine(port: number, answer: (request: string) => string | undefined) {
  const line = createServer(phone => {
    const service = connect(port, '127.0.0.1')
    phone.on('data', data => {
      const reply = answer(data.toString())
      if (reply) phone.write(reply)
      else service.write(data)
    })
    service.pipe(phone)
    for (const end of [phone, service])
      end.on('error', () => {}).on('close', () => [phone, service].forEach(one => one.destroy()))
  }).listen(0, '127.0.0.1')
  await once(line, 'listening')
  return { address: `http://127.0.0.1:${(line.address() as AddressInfo).port}`, close: () => line.close() }
}
