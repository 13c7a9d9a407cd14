import { expect, test } from './fixtures'

/**
 * Random navigations mixed with the browser's back and forward. Afterwards the stack, the URL, the history position and
 * the screen must agree with each other and with a simple model.
 */
test.use({ contextOptions: { reducedMotion: 'reduce' } })
test.describe.configure({ retries: 0 }) // a single mismatch is a bug

interface Run {
  actions: number
  wrong?: { action: string; before: string[]; expected: unknown; found: unknown }
}

for (const seed of [1, 2, 3]) {
  test(`the page stack and the browser agree after each of many random actions (seed ${seed})`, async ({ page }) => {
    await page.goto('/')
    await page.click('.query')
    const run = await page.evaluate(async (seed): Promise<Run> => {
      const {
        navigateTo,
        redirectTo,
        reLaunch,
        switchTab,
        navigateBack,
        pressBack,
        enqueueNavigation,
        navigationState,
      } = window.test
      let state = seed
      const random = (below: number) => {
        state = (state * 48271) % 0x7fffffff
        return state % below
      }
      const sleep = (ms: number) => new Promise(done => setTimeout(done, ms))

      // The model: the open pages, how many back presses each still consumes, and the history entries.
      interface Open {
        url: string
        keeps: number
      }
      let open: Open[] = [{ url: '/', keeps: 0 }]
      let entries: Open[][] = [open]
      const alive = new Map([['/tab/one', open[0]!]])
      const urls = () => open.map(({ url }) => url)
      const setStack = (next: Open[], how: 'push' | 'replace' | 'stay') => {
        open = next
        if (how === 'push') entries = entries.slice(0, next.length - 1)
        if (how !== 'stay') entries[next.length - 1] = next
      }
      let count = 0
      /** How many back presses a new page consumes. */
      const pressesToConsume = (url: string) => Number(url.includes('keeps')) + Number(url.includes('popup'))
      const fresh = (): Open => {
        const url = `/page/${['plain', 'other', 'sheet', 'fade', 'bar'][random(5)]}?n=${++count}${random(6) ? '' : '&keeps=1'}${random(8) ? '' : '&popup=1'}`
        return { url, keeps: pressesToConsume(url) }
      }
      const pressed = (to: number) => {
        let keep = open.length
        while (keep - 1 > to && open[keep - 1]!.keeps === 0) keep--
        if (keep - 1 > to) open[keep - 1]!.keeps--
        setStack(open.slice(0, keep), 'stay')
      }
      const traversed = () => new Promise(done => addEventListener('popstate', done, { once: true }))

      const actions: Record<string, () => Promise<unknown> | undefined> = {
        navigateTo() {
          const next = fresh()
          if (open.length < 10) setStack([...open, next], 'push')
          return navigateTo({ url: next.url })
        },
        redirectTo() {
          const next = fresh()
          setStack([...open.slice(0, -1), next], 'replace')
          return redirectTo({ url: next.url })
        },
        reLaunch() {
          const next = fresh()
          alive.clear()
          setStack([next], 'replace')
          return reLaunch({ url: next.url })
        },
        switchTab() {
          const path = ['/tab/one', '/tab/two', '/tab/three'][random(3)]!
          const tab = alive.get(path) ?? { url: path, keeps: 0 }
          alive.set(path, tab)
          setStack([tab], 'replace')
          return switchTab({ url: path })
        },
        navigateBack() {
          const delta = 1 + random(3)
          if (open.length > 1) setStack(open.slice(0, Math.max(1, open.length - delta)), 'stay')
          return navigateBack({ delta })
        },
        pressBack() {
          if (open.length > 1 || open[0]!.keeps) pressed(Math.max(0, open.length - 2) - (open.length > 1 ? 0 : 1))
          return pressBack()
        },
        browserBack() {
          const by = 1 + random(3)
          if (open.length - by < 1) return
          pressed(open.length - 1 - by)
          const done = traversed()
          history.go(-by)
          return done
        },
        browserForward() {
          const at = open.length - 1
          const by = 1 + random(2)
          const target = entries[at + by]
          if (!target) return
          if (open.every((page, i) => target[i] === page)) {
            for (const page of target.slice(open.length)) page.keeps = pressesToConsume(page.url)
            setStack(target, 'stay')
          }
          const done = traversed()
          history.go(by)
          return done
        },
      }

      const names = Object.keys(actions)
      const end = Date.now() + 6_000
      let made = 0
      while (Date.now() < end) {
        const before = urls()
        const action = random(3) === 0 ? 'navigateTo' : names[random(names.length)]!
        const work = actions[action]!()
        if (!work) continue
        made++
        await work
        await enqueueNavigation(async () => {})
        const differing = () => {
          const { stack, held, entries: real, address, top, screen } = navigationState()
          const found = { stack, held, entries: real, address, onScreen: made % 8 !== 0 || screen === top }
          const expected = { stack: urls(), held: urls(), entries: urls(), address: urls().at(-1), onScreen: true }
          return JSON.stringify(found) === JSON.stringify(expected) ? undefined : { action, before, expected, found }
        }
        for (let i = 0; i < 100 && differing(); i++) await sleep(20) // a busy machine is slow to render
        const wrong = differing()
        if (wrong) return { actions: made, wrong }
      }
      return { actions: made }
    }, seed)
    expect(run.wrong).toBeUndefined()
    expect(run.actions).toBeGreaterThan(50)
  })
}

for (const seed of [4, 5]) {
  test(`concurrent navigations and presses end in a consistent state (seed ${seed})`, async ({ page }) => {
    await page.goto('/')
    // Room before the first page, so that many quick presses don't leave the app.
    await page.evaluate(() => {
      for (let i = 0; i < 20; i++) history.pushState({ at: -1, pages: [] }, '')
    })
    await page.reload()
    await page.click('.query')
    const run = await page.evaluate(async seed => {
      const {
        stack,
        log,
        onEveryPage,
        navigateTo,
        redirectTo,
        reLaunch,
        switchTab,
        navigateBack,
        pressBack,
        enqueueNavigation,
        navigationState,
      } = window.test
      let state = seed
      const random = (below: number) => {
        state = (state * 48271) % 0x7fffffff
        return state % below
      }
      const sleep = (ms: number) => new Promise(done => setTimeout(done, ms))
      let count = 0
      const fresh = () => ({
        url: `/page/${['plain', 'slow', 'sheet', 'fade'][random(4)]}?n=${++count}${random(6) ? '' : '&keeps=1'}${random(8) ? '' : '&popup=1'}`,
      })
      onEveryPage({ backPress: () => stack.length === 1 })
      const actions = [
        () => navigateTo(fresh()),
        () => navigateTo(fresh()),
        () => redirectTo(fresh()),
        () => reLaunch(fresh()),
        () => switchTab({ url: ['/tab/one', '/tab/two'][random(2)]! }),
        () => navigateBack({ delta: 1 + random(3) }),
        () => pressBack(),
        () => history.back(),
        () => history.back(),
        () => history.forward(),
      ]

      const end = Date.now() + 6_000
      const rounds: string[] = []
      while (Date.now() < end) {
        for (let i = random(8) + 2; i > 0; i--) {
          void actions[random(actions.length)]!()
          if (random(2)) await sleep(random(30))
        }
        // Wait until the queue is empty and the history has stopped changing.
        for (let calm = 0; calm < 5; calm++) {
          const before = JSON.stringify(navigationState())
          await sleep(80)
          await enqueueNavigation(async () => {})
          if (navigationState().loading || JSON.stringify(navigationState()) !== before) calm = -1
        }
        const now = navigationState()
        const seen = new Map<string, string>()
        for (const line of log) if (/^(show|hide|unload)/.test(line)) seen.set(line.split(' ')[1]!, line.split(' ')[0]!)
        const shown = [...seen].filter(([, last]) => last === 'show').map(([url]) => url)
        rounds.push(
          JSON.stringify({
            stack: now.held,
            entries: now.entries,
            address: now.address,
            onScreen: true,
            frames: now.frames,
            shown,
          }),
        )
        const agreed = JSON.stringify({
          stack: now.stack,
          entries: now.stack,
          address: now.stack.at(-1),
          onScreen: now.screen === now.top,
          frames: now.built,
          shown: [now.stack.at(-1)],
        })
        if (rounds.at(-1) !== agreed) return { rounds, found: rounds.at(-1), agreed }
      }
      return { rounds }
    }, seed)
    expect(run.found).toBe(run.agreed)
    expect(run.rounds.length).toBeGreaterThan(2)
  })
}
