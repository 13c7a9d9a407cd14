import type { Locator } from '@playwright/test'

export const button = (within: Locator, name: string | RegExp) => within.getByRole('button', { name, exact: true })

/** Holds a reply back: give `until` to `sandbox.faults.add`, and call `release` when the test has seen the wait. */
export function gate() {
  let release = () => {}
  const until = new Promise<void>(resolve => (release = resolve))
  return { until, release }
}

/** Taps what opens the phone's file picker, and picks. */
export async function pickFiles(opener: Locator, files: Parameters<Locator['setInputFiles']>[0]) {
  const [chooser] = await Promise.all([opener.page().waitForEvent('filechooser'), opener.tap()])
  await chooser.setFiles(files)
}
