const KEPT = 1000

/** What the app reports of itself, the newest last: for tests, and for a look by hand. */
export function createReports() {
  const pageViews: Readonly<Record<string, unknown>>[] = []
  const errors: Readonly<Record<string, unknown>>[] = []
  const keep =
    <Report>(list: Report[]) =>
    (report: Report) => {
      if (list.push(report) > KEPT) list.shift()
    }
  return { pageViews, errors, pageView: keep(pageViews), error: keep(errors) }
}
