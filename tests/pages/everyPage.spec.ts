import { entryPage } from '../../src/app.config'
import { expect, test as base } from '../fixtures'
import { visits, type Route } from './visits'
import { addressOf, visitorOn, type Screen } from './visitor'

// Opens every page on a small phone. What can be done there is tested in its own area.

interface Tour {
  routes: Route[]
  findFaults: (screen: Screen, route: Route) => (string | false)[]
  /** Replaces the values in each address. */
  value?: string
}
/** Opens pages in the running app. Fails with a list of what is wrong with each. */
type MakeTour = (tour: Tour) => Promise<void>

const test = base.extend<{ startApp: (as?: string) => Promise<MakeTour> }>({
  startApp: async ({ page, phone, sandbox, server, problems }, use) => {
    const host = `127.0.0.1:${server.port}`
    page.on('request', request => {
      if (/^(http|ws)/.test(request.url()) && new URL(request.url()).port !== String(server.port))
        problems.push(`foreign request: ${request.url()}`)
    })
    page.on('response', response => {
      if (response.status() === 404 && !/\/api\/|hostile/.test(response.url()))
        problems.push(`missing: ${response.url()}`)
    })
    await use(async as => {
      if (as) await phone.loginAs(as)
      const visit = await visitorOn(page)
      await phone.open('/pagesMvMember/rules') // needs no login
      return async ({ routes, findFaults, value }) => {
        const found: string[] = []
        for (const route of routes) {
          const visited = visits[route]
          const { as: _, ...query } = typeof visited === 'function' ? visited(sandbox.world, host) : visited
          for (const name in query) query[name] = value ?? query[name]!
          const address = addressOf(route, query)
          const faults = findFaults(await visit(address), route)
          found.push(...[...faults, ...problems.splice(0)].filter(Boolean).map(fault => `${address}: ${fault}`))
        }
        expect(found).toEqual([])
      }
    })
  },
})
test.use({ viewport: { width: 320, height: 568 }, contextOptions: { reducedMotion: 'reduce' } })
test.slow()

const stuck = ({ missing }: Screen) => [missing && `still waits for ${missing}`]
const untidy = (screen: Screen) => [
  ...stuck(screen),
  ...(screen.text.match(/.*(undefined|null|NaN|\[object).*/g) ?? []),
  ...screen.cutOff.map(element => `cut off: ${element}`),
]
/** Pages that lead on at once. */
const LEADS_ON: Partial<Record<Route, Route>> = { '/pagesMy/destroy/success': entryPage }
const incomplete = (screen: Screen, route: Route) => [
  ...untidy(screen),
  /不存在|不见了|未找到|无法打开|加载失败/.test(screen.text) && 'does not find what it shows',
  screen.route !== (LEADS_ON[route] ?? route) && `leads to ${screen.route}`,
]

const all = Object.keys(visits) as Route[]
const ownerOf = (route: Route) => {
  const visit = visits[route]
  return String((typeof visit === 'object' && visit.as) || '阿柚')
}
/** Parts of a long tour, which run side by side. */
const split = (routes: Route[], count: number) =>
  Array.from({ length: count }, (_, part) => [part + 1, routes.filter((_, i) => i % count === part)] as const)

const hostile = {
  'a path': '../post/deletePost/7',
  markup: '<img src="//hostile.test" onerror="fetch(`//hostile.test`)">',
}

for (const [part, routes] of split(all, 4))
  test(`every page of 阿柚 is complete, and safe from its address and a failing server (${part})`, async ({
    startApp,
    sandbox,
  }) => {
    const tour = await startApp('阿柚')
    const own = routes.filter(route => ownerOf(route) === '阿柚')
    await test.step('complete', () => tour({ routes: own, findFaults: incomplete }))
    sandbox.faults.sendsNulls = true
    await test.step('with null for what is absent', () => tour({ routes: own, findFaults: incomplete }))
    sandbox.faults.sendsNulls = false
    const withQuery = routes.filter(route => typeof visits[route] === 'function' || Object.keys(visits[route]).length)
    for (const [name, value] of Object.entries(hostile))
      await test.step(`with ${name} in its address`, () => tour({ routes: withQuery, value, findFaults: stuck }))
    await test.step('with a failing server', () => {
      sandbox.faults.add({ path: /^\/(?!res|assets|act)/, status: 500 })
      return tour({ routes, findFaults: stuck })
    })
  })

for (const as of new Set(all.map(ownerOf).filter(owner => owner !== '阿柚')))
  test(`every page of ${as} is complete @iphone`, async ({ startApp }) => {
    const tour = await startApp(as)
    await tour({ routes: all.filter(route => ownerOf(route) === as), findFaults: incomplete })
  })

for (const [part, routes] of split(all, 2))
  test(`a visitor sees every page, or the login (${part})`, async ({ startApp }) => {
    const tour = await startApp()
    await tour({ routes, findFaults: untidy })
  })
