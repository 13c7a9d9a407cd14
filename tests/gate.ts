// Apart from `steps.ts`, because unit tests use it too and Playwright throws when a worker loads it twice.

/** Holds a reply back: give `until` to `sandbox.faults.add`, and call `release` when the test has seen the wait. */
export function gate() {
  let release = () => {}
  const until = new Promise<void>(resolve => (release = resolve))
  return { until, release }
}
