import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { createServer, type AddressInfo } from 'node:net'
import { expect } from '@playwright/test'
import { iphoneAgent, phoneOptions } from '../../scripts/phone.mjs'

async function findFreePort() {
  const server = createServer().listen(0, '127.0.0.1')
  await once(server, 'listening')
  const { port } = server.address() as AddressInfo
  server.close()
  await once(server, 'close')
  return port
}

/** Starts the system's WebKit on a screen of its own. Playwright can't drive it, so this speaks WebDriver. */
export async function startWebKit() {
  const screen = spawn('Xvfb', ['-displayfd', '3', '-nolisten', 'tcp'], {
    stdio: ['ignore', 'ignore', 'ignore', 'pipe'],
  })
  const [display] = await once(screen.stdio[3]!, 'data')
  const port = await findFreePort()
  const driver = spawn('WebKitWebDriver', [`--port=${port}`], {
    stdio: 'ignore',
    env: { ...process.env, DISPLAY: `:${String(display).trim()}` },
  })
  /** The browser ends with its screen. */
  const stop = () => [driver, screen].forEach(one => one.kill())
  process.once('exit', stop) // a test that runs out of time may never call it

  async function send(path: string, body?: object) {
    const url = `http://127.0.0.1:${port}${path}`
    const reply = await fetch(url, body && { method: 'POST', body: JSON.stringify(body) })
    const { value } = await reply.json()
    if (!reply.ok) throw new Error(`${path}: ${value.error}, ${value.message}`)
    return value
  }
  await expect(() => send('/status')).toPass()
  const browserOptions = { args: ['--automation', `--user-agent=${iphoneAgent}`] }
  const { sessionId } = await send('/session', {
    capabilities: { alwaysMatch: { 'webkitgtk:browserOptions': browserOptions } },
  })
  const session = `/session/${sessionId}`
  await send(`${session}/window/rect`, phoneOptions.viewport)

  return {
    stop,
    open: (url: string) => send(`${session}/url`, { url }),
    /** Runs a function in the page. An element that it returns arrives as a reference, for `click`. */
    evaluate: <Input, Result>(work: (input: Input) => Result, input: Input): Promise<Awaited<Result>> =>
      send(`${session}/execute/sync`, { script: `return (${work})(...arguments)`, args: [input] }),
    click: (element: object) => send(`${session}/element/${Object.values(element)[0]}/click`, {}),
    screenshot: async () => Buffer.from(await send(`${session}/screenshot`), 'base64'),
  }
}
