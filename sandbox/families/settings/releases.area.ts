import { defineArea } from '../../world/area'

interface Releases {
  /** Version codes of the newest installation package and the newest resource package. */
  package: number
  resources: number
}

declare module '../../world/area' {
  interface Areas {
    releases: Releases
  }
}

/** `/sandbox/staff/release/1011006/package` and `/resources` publish that version. */
export default defineArea('releases', ({ staff }) => {
  const newest: Releases = { package: 1_011_005, resources: 1_011_005 }
  staff.register('release', {
    package: version => void (newest.package = Number(version)),
    resources: version => void (newest.resources = Number(version)),
  })
  return newest
})
