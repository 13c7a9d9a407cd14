import { spawn } from 'node:child_process'
import { dirname, join } from 'node:path'
import { fileURLToPath } from 'node:url'

export const root = join(dirname(fileURLToPath(import.meta.url)), '..')
export const at = (...path) => join(root, ...path)

/** An error the user can fix: printed without a stack trace. */
export class UserError extends Error {}

/** Runs a script; on an error, prints it and exits with code 1. */
export async function main(work) {
  try {
    await work()
  } catch (error) {
    console.error(error instanceof UserError ? error.message : error)
    process.exit(1)
  }
}

/** Runs a command. With `quiet` its output is captured and returned instead of printed. */
export function run(command, args, { quiet = false, env = {} } = {}) {
  return new Promise(done => {
    const child = spawn(command, args, {
      cwd: root,
      env: { ...process.env, ...env },
      stdio: quiet ? ['ignore', 'pipe', 'pipe'] : 'inherit',
      shell: process.platform === 'win32',
    })
    let output = ''
    for (const stream of quiet ? [child.stdout, child.stderr] : [])
      stream.on('data', text => {
        output += text
      })
    child.on('error', error => done({ code: 1, output: `${command}: ${error.message}\n` }))
    child.on('close', code => done({ code: code === null ? 1 : code, output }))
  })
}
