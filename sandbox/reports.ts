const MAX_ENTRIES = 1000

/** The app's page views and error reports, newest last: for tests and manual inspection. */
export function createReports() {
  const pageViews: Readonly<Record<string, unknown>>[] = []
  const errors: Readonly<Record<string, unknown>>[] = []
  const keep =
    <Report>(list: Report[]) =>
    (report: Report) => {
      if (list.push(report) > MAX_ENTRIES) list.shift()
    }
  return { pageViews, errors, pageView: keep(pageViews), error: keep(errors) }
}
