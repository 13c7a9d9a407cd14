import { availableParallelism, loadavg } from 'node:os'
import { ensureChromium } from '../scripts/browser.mjs'
import { built } from '../scripts/build.mjs'
import { installPackages } from '../scripts/install.mjs'
import { main, UserError } from '../scripts/steps.mjs'
import { drifts, fillChat, framesUntilSent, openingTime, readThrough, scrollUp } from './chatMeasures.mjs'
import { typeInLongPost } from './editorMeasures.mjs'
import { firstCard, heapAfterPages, likeLatency, scrollThrough } from './measures.mjs'
import { scrollConversations } from './messageMeasures.mjs'
import { reopen, sellerVisits, tabVisits, toHomeTab, visits } from './pageMeasures.mjs'

/** Benchmarks the app on a slow phone. `npm run bench -- pages chat` runs only the measures with these names. */
const CPU_SLOWDOWN = 4
const ROWS = 1000
const MESSAGES = 5000
const CONVERSATIONS = 500
const STARTS = 10
const BUSIEST_POST = '50010'

const median = numbers => [...numbers].sort((a, b) => a - b)[Math.floor(numbers.length / 2)]
const ms = time => `${Math.round(time)} ms`
const slowShare = ({ frames, slow }) => (slow / frames) * 100

/** Prints one row of the results. */
const report = (what, found, target, good) =>
  console.log(`${good ? '✓' : '✗'} ${what.padEnd(50)} ${found.padEnd(38)} ${target}`)

async function postsOf(address) {
  const fetchPosts = async query =>
    (
      await fetch(`${address}/api/v2/post/pageQueryPosts`, {
        method: 'POST',
        headers: { 'content-type': 'application/json' },
        body: JSON.stringify({ pageSize: ROWS / 2, scene: 'homeV2', isHaveMedia: true, city: '', ...query }),
      })
    ).json()
  const first = await fetchPosts({ pageNum: 1 })
  const second = await fetchPosts({ pageNum: 2, requestTicks: first.requestTicks })
  return [...first.data, ...second.data]
}

async function reportVisits(on, table, options) {
  for (const [name, visit] of Object.entries(table)) {
    const time = median(await on('app', phone => reopen(phone, visit, options), { loggedIn: true, ...options }))
    report(`Tap until it appears again: ${name}`, ms(time), 'at most 100 ms', time <= 100)
  }
}

/** The measures by name. `on` runs a function on a fresh phone. */
const measures = {
  async start({ on }) {
    const starts = { app: [], bare: [] }
    for (let i = 0; i < STARTS; i++) for (const name of ['app', 'bare']) starts[name].push(await on(name, firstCard))
    const [appStart, bareStart] = ['app', 'bare'].map(name => median(starts[name].map(({ time }) => time)))
    report(
      'Start until the first post is rendered',
      `${ms(appStart)}, ${(appStart / bareStart).toFixed(2)} times the bare page`,
      'at most 2 times',
      appStart <= 2 * bareStart,
    )
    const weight = median(starts.app.map(({ bytes }) => bytes)) / 1000
    report('Script and styles until then', `${weight.toFixed(0)} kB`, 'at most 130 kB', weight <= 130)
  },

  async pages({ on }) {
    await reportVisits(on, visits)
    await reportVisits(on, sellerVisits, { nickName: '夜航船' })
  },

  tabs: ({ on }) => reportVisits(on, tabVisits, { leave: toHomeTab }),

  async heap({ on }) {
    const heap = await on('app', heapAfterPages)
    report(
      'Heap after fifty opened and closed pages',
      `${(heap[1] / heap[0]).toFixed(2)} times that after five`,
      'at most 1.1 times',
      heap[1] <= heap[0] * 1.1,
    )
  },

  async like({ on }) {
    const frames = await on('app', likeLatency, { loggedIn: true })
    report('A like shows', `in frame ${frames}`, 'in the next one', frames === 1)
  },

  async scroll({ on }) {
    for (const columns of [2, 1]) {
      const [own, other] = [
        await on('app', scrollThrough, { rows: ROWS, columns }),
        await on('bare', scrollThrough, { rows: ROWS, columns }),
      ]
      const name = `${own.rows} posts in ${columns === 1 ? 'one column' : 'two columns'}`
      report(
        `Slow frames, ${name}`,
        `${slowShare(own).toFixed(1)} in 100, bare page ${slowShare(other).toFixed(1)}`,
        'at most 5 more',
        slowShare(own) <= slowShare(other) + 5,
      )
      report(`Elements, ${name}`, `${own.elements}, bare page ${other.elements}`, 'under 3000', own.elements < 3000)
    }
  },

  async comments({ on, servers }) {
    servers.quiet.sandbox.world.community.posts.find(({ postId }) => postId === BUSIEST_POST).commentNum = 10
    const visit = ['/', top => top.locator(`[data-post-id="${BUSIEST_POST}"]`)]
    const times = { quiet: [], app: [] }
    for (const name of ['quiet', 'app', 'app', 'quiet'])
      times[name].push(...(await on(name, phone => reopen(phone, visit, { content: '.comment-row' }))))
    const [few, many] = [median(times.quiet), median(times.app)]
    report(
      'Opening a post with 2,000 comments',
      `${ms(many)}, ${(many / few).toFixed(2)} times one with 10`,
      'at most 1.2 times',
      many <= 1.2 * few,
    )
  },

  async conversations({ on }) {
    const found = await on('crowded', scrollConversations, { loggedIn: true })
    const name = `${CONVERSATIONS} conversations`
    report(`Slow frames, ${name}`, `${slowShare(found).toFixed(1)} in 100`, 'at most 5', slowShare(found) <= 5)
    report(`Elements, ${name}`, String(found.elements), 'under 1500', found.elements < 1500)
  },

  async typing({ on }) {
    const strokes = await on('app', typeInLongPost, { loggedIn: true })
    const late = strokes.filter(({ shown }) => !shown).length
    report(
      'Typing in a post of 3,000 characters',
      `${late} of ${strokes.length} late, ${ms(median(strokes.map(({ time }) => time)))} a key`,
      'each in the next frame',
      strokes.length > 0 && !late,
    )
  },

  async chat({ on, servers }) {
    const chatOf = (partner, count) => fillChat(servers.app.sandbox, '阿柚', partner, count)
    const chats = { short: chatOf('咸鱼翻身', 20), long: chatOf('陈皮', MESSAGES) }
    const inChat = measure => on('app', measure, { loggedIn: true })
    const openings = { short: [], long: [] }
    for (let i = 0; i < STARTS; i++)
      for (const size of ['short', 'long'])
        openings[size].push(await inChat(({ page, address }) => openingTime(page, address + chats[size].address)))
    const [short, long] = [median(openings.short), median(openings.long)]
    report(
      `Opening a chat of ${MESSAGES} messages`,
      `${ms(long)}, ${(long / short).toFixed(2)} times a chat of 20`,
      'at most 1.2 times',
      long <= 1.2 * short,
    )
    await inChat(async ({ page, address, tools }) => {
      for (const [occasion, drift] of Object.entries(await drifts(page, servers.app.sandbox, chats.long, address)))
        report(`The message being read moves: ${occasion}`, `${drift.toFixed(1)} px`, 'at most 1 px', drift <= 1)
      await tools.send('Emulation.setCPUThrottlingRate', { rate: 1 }) // counting needs no slow phone
      const elements = await readThrough(page)
      report(`Elements, ${MESSAGES} messages`, String(elements), 'under 1500', elements < 1500)
      await tools.send('Emulation.setCPUThrottlingRate', { rate: CPU_SLOWDOWN })
      await page.getByRole('button', { name: /新消息|回到最新位置/ }).tap()
      await scrollUp(page, 0)
      const frame = await framesUntilSent(page, '马上来')
      report('A sent message shows', `in frame ${frame}`, 'in the next one', frame === 1)
    })
  },
}

await main(async () => {
  const names = process.argv.length > 2 ? process.argv.slice(2) : Object.keys(measures)
  if (!names.every(name => Object.hasOwn(measures, name)))
    throw new UserError(`The measures are: ${Object.keys(measures).join(', ')}.`)
  await installPackages()
  const { chromium } = await import('@playwright/test')
  const executablePath = await ensureChromium()
  if (loadavg()[0] > availableParallelism() / 2)
    console.log('This machine is busy with other work: the figures will be worse than they should be.\n')
  const [app, bare, sandbox] = await Promise.all([built('app'), built('bare'), built('sandbox')])
  const { startServer } = await import(`file://${sandbox}/main.js`)
  const servers = {
    app: await startServer({ app, posts: ROWS * 2 }),
    crowded: await startServer({ app, conversations: CONVERSATIONS }),
    quiet: await startServer({ app, posts: ROWS * 2 }), // the same world, to compare with fewer comments
    bare: await startServer({ app: bare, posts: 10 }),
  }
  const address = name => `http://127.0.0.1:${servers[name].port}`
  const posts = await postsOf(address('app'))
  const browser = await chromium.launch({ executablePath })

  /** A throttled browser context with an empty cache. */
  async function phone(name, { rows = 10, columns = 2, loggedIn = false, nickName = '阿柚' } = {}) {
    const context = await browser.newContext({ viewport: { width: 390, height: 844 }, hasTouch: true, locale: 'zh-CN' })
    const { logins, world } = servers[name].sandbox
    const login = loggedIn && logins.finish([...world.gamers.values()].find(gamer => gamer.nickName === nickName))
    await context.addInitScript(
      ({ bare, login }) => {
        window.bare = bare
        sessionStorage.setItem('started', '1')
        if (!login) return
        localStorage.setItem('USER_TOKEN', JSON.stringify(login.accessToken))
        localStorage.setItem('USER_INFO', JSON.stringify(login.user))
      },
      { bare: name === 'bare' && { posts: posts.slice(0, rows), columns }, login },
    )
    const page = await context.newPage()
    const tools = await context.newCDPSession(page)
    await tools.send('Emulation.setCPUThrottlingRate', { rate: CPU_SLOWDOWN })
    return { page, tools, address: address(name), close: () => context.close() }
  }
  /** Runs one measurement in a fresh context. */
  async function on(name, measure, options) {
    const one = await phone(name, options)
    try {
      return await measure(one, options)
    } finally {
      await one.close()
    }
  }

  for (const name of names) await measures[name]({ on, servers })

  await browser.close()
  await Promise.all(Object.values(servers).map(server => server.close()))
})
