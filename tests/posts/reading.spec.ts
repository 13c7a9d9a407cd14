import type { Locator } from '@playwright/test'
import { expect, test, type Phone } from '../fixtures'
import type { Server } from '../../scripts/phone.mjs'
import { atRest, button, dialogWith, gate, pickFiles } from '../steps'

type Sandbox = Server['sandbox']
type Post = Sandbox['world']['community']['posts'][number]

const [ASKER, HELPER] = ['20001', '20005'] // 阿柚 and 北巷
const CROWDED = '50010'

const address = (postId: string) => `/pagesPost/postDetail?postId=${postId}`
const seeded = ({ world }: Sandbox, fits: (post: Post) => unknown) => world.community.posts.find(fits)!
const rowWith = (within: Locator, text: string) => within.locator('.comment-row').filter({ hasText: text })

async function send({ top }: Phone, text: string) {
  await top.locator('.input-field textarea').fill(text)
  await button(top, '发送').tap()
  await expect(top.locator('.input-box')).toBeHidden()
}

async function hold({ page, top }: Phone, target: Locator) {
  await (await atRest(target)).hover()
  await page.mouse.down()
  await expect(button(top, '复制')).toBeVisible()
  await page.mouse.up()
}

test('a question is answered, the answer adopted, and the bounty arrives @iphone', async ({
  phone,
  sandbox,
  secondUser,
}) => {
  const { page, top } = phone
  const { ledger } = sandbox.world
  await phone.loginAs()
  await phone.open('/pagesPost/qaPage?gameId=1001')
  await top.getByLabel('标题').fill('第七星区怎么过？')
  await top.getByText('设置悬赏').tap()
  await button(top, '20V币').tap()
  await expect(top.locator('.balance-footer')).toContainText('680')
  await button(top, '悬赏').tap()
  await button(top, '发布').tap()
  await expect(top.getByRole('heading', { name: '回答 0' })).toBeVisible()
  const postId = new URL(page.url()).searchParams.get('postId')!
  const coins = ledger.coins(HELPER)

  const helper = await secondUser('北巷')
  await helper.open(address(postId))
  await expect(helper.top.getByText('静候佳音~')).toBeVisible()
  await button(helper.top, '说点什么...').tap()
  await pickFiles(button(helper.top, '图片'), 'public/static/icon-192.png')
  await expect(button(helper.top, '移除图片')).toBeVisible()
  await send(helper, '先升级护盾 <b>再去</b>')
  await expect(helper.top.getByRole('heading', { name: '回答 1' })).toBeVisible()
  await expect(button(helper.top, '采纳')).toHaveCount(0)

  await button(top, '首页').tap()
  await button(top, '双列').tap()
  const card = page.locator(`.post-item[data-post-id="${postId}"]`)
  await (await atRest(card.getByRole('heading'))).tap()
  const answer = rowWith(top, '先升级护盾 <b>再去</b>')
  await expect(button(answer, '查看图片')).toBeVisible()
  await button(answer, '采纳').tap()
  const dialog = top.getByRole('dialog').filter({ hasText: '采纳后悬赏金额立即到账至对方账户' })
  await button(dialog, '采纳').dblclick()
  await expect(answer).toContainText('获得20V币')
  await expect(top.getByRole('heading', { level: 1 })).toContainText('已解决')
  await expect(button(top, '采纳')).toHaveCount(0)
  expect(ledger.coins(HELPER) - coins).toBe(20_00)

  await page.goBack()
  await expect(card).toContainText('已解决')
  await expect(card).toContainText('北巷：先升级护盾')
})

test('replies: each comment has its own draft, which survives a failure; a slow reply keeps its target', async ({
  phone,
  sandbox,
}) => {
  const { page, top } = phone
  await phone.loginAs()
  // The page scrolls to the comments by itself, also when they arrive late.
  sandbox.faults.add({ path: '/postComment/pagePostCommentForPostDetail', delay: 700, times: 1 })
  await phone.open(`${address(CROWDED)}&withInput=true`)
  const heading = top.getByRole('heading', { name: '评论 2000' })
  await expect.poll(async () => (await heading.boundingBox())?.y).toBeLessThan(100)
  await expect(top.getByText('共25条回复')).toBeInViewport()
  const [first, second] = [top.locator('.post-comment').nth(0), top.locator('.post-comment').nth(1)]
  const field = top.locator('.input-field textarea')

  sandbox.faults.add({ path: '/postComment/comment', body: { code: 'busy', message: '太快啦' }, status: 200, times: 1 })
  await (await atRest(first.locator('.comment-text'))).tap()
  await field.fill('给第一条')
  await button(top, '发送').tap()
  await expect(page.getByText('太快啦')).toBeVisible()
  await expect(page.getByText('太快啦')).toBeHidden()
  await expect(field).toHaveValue('给第一条')

  for (const [opener, draft] of [
    [button(top, '说点什么...'), ''],
    [second.locator('.comment-text'), ''],
    [first.locator('.comment-text'), '给第一条'],
  ] as const) {
    await page.goBack()
    await expect(top.locator('.van-overlay:visible')).toHaveCount(0)
    await (await atRest(opener)).tap()
    await expect(field).toBeFocused()
    await expect(field).toHaveValue(draft)
  }

  const { until, release } = gate()
  sandbox.faults.add({ path: '/postComment/comment', until, times: 1 })
  await button(top, '发送').tap()
  await expect(button(top, '发送中')).toBeDisabled()
  await page.goBack()
  await expect(top.locator('.van-overlay:visible')).toHaveCount(0)
  await (await atRest(second.getByText('共25条回复'))).tap()
  const thread = top.locator('.reply-thread')
  await thread.locator('.comment-pill').tap()
  await field.fill('给第二条')
  release()
  await expect(first.locator('.comment-preview')).toContainText('阿柚：给第一条')
  await expect(field).toHaveValue('给第二条')
  await button(top, '发送').tap()
  await expect(thread.getByRole('heading')).toHaveText('共26条回复')

  await expect(page.getByText('发送成功')).toBeHidden()
  await hold(phone, rowWith(thread, '给第二条').locator('.comment-text'))
  await expect(button(top, '举报')).toHaveCount(0)
  await button(top, '删除').tap()
  await expect(rowWith(thread, '给第二条')).toHaveCount(0)
  await expect(second).toContainText('共25条回复')

  // The slow reply's draft is gone too, although the sheet was open for another comment when it was accepted.
  await expect(page.getByText('删除成功!')).toBeHidden()
  await button(top, '关闭').tap()
  await expect(top.locator('.van-overlay:visible')).toHaveCount(0)
  await (await atRest(first.locator('.comment-text'))).tap()
  await expect(field).toBeFocused()
  await expect(field).toHaveValue('')

  // After a refusal the comments are read again below the sheet.
  sandbox.faults.add({ path: '/postComment/comment', body: { code: 'busy', message: '太快啦' }, status: 200, times: 1 })
  await field.fill('再来一条')
  await Promise.all([page.waitForResponse('**/postComment/pagePostCommentForPostDetail'), button(top, '发送').tap()])
  await button(top, '发送').tap()
  await expect(first.locator('.comment-preview')).toContainText('阿柚：再来一条')
})

test('the replies are counted with those that others have written since, and stay within reach after a deletion', async ({
  phone,
  sandbox,
}) => {
  const { top } = phone
  const { comments, community } = sandbox.world
  const post = community.posts.find(one => one.dataType === 'post' && !one.commentNum)!
  const comment = comments.add(post, { gamerId: HELPER, content: '谁来' })
  const reply = (gamerId: string, content: string) => comments.add(post, { gamerId, content, replyTo: comment })
  reply(ASKER, '我来')
  await phone.loginAs()
  await phone.open(address(post.postId))
  const row = top.locator('.post-comment')
  await expect(row).toContainText('我来')
  for (const content of ['我也来', '等等我']) reply(HELPER, content)
  await (await atRest(row.locator('.comment-preview'))).tap()
  const thread = top.locator('.reply-thread')
  await expect(thread.getByRole('heading')).toHaveText('共3条回复')
  await hold(phone, rowWith(thread, '我来').locator('.comment-text'))
  await button(top, '删除').tap()
  await expect(thread.getByRole('heading')).toHaveText('共2条回复')
  await expect(row).toContainText('共2条回复')
})

test('a comment sent while the others load stays among them, and what is typed meanwhile in its field', async ({
  phone,
  sandbox,
}) => {
  const { page, top } = phone
  await phone.loginAs()
  const { until, release } = gate()
  // Written before the comment, and on its way for long.
  await page.route(
    '**/postComment/pagePostCommentForPostDetail',
    async route => {
      const response = await route.fetch()
      await until
      await route.fulfill({ response })
    },
    { times: 1 },
  )
  await phone.open(address(CROWDED))
  await button(top, '说点什么...').tap()
  const field = top.locator('.input-field textarea')
  await field.fill('我先说')
  const sending = gate()
  sandbox.faults.add({ path: '/postComment/comment', until: sending.until, times: 1 })
  await button(top, '发送').tap()
  await expect(button(top, '发送中')).toBeDisabled()
  await field.fill('我先说，还有')
  sending.release()
  await expect(rowWith(top, '我先说')).toBeVisible()
  await expect(field).toHaveValue('，还有')
  release()
  await expect(top.getByText('共25条回复')).toBeAttached()
  await expect(top.locator('.comment-row').first()).toContainText('我先说')
})

test('a like wins from the red packet and a tip is paid; the feed knows, and has not moved', async ({
  phone,
  sandbox,
}) => {
  const { page, top } = phone
  const { postId, gamerId } = seeded(
    sandbox,
    post => post.isAcceptBounty && post.redPacket?.setting.receiveType === 'DZ',
  )
  sandbox.world.community.likes.remove(postId, ASKER)
  const coins = sandbox.world.ledger.coins(gamerId)
  await phone.loginAs()
  await phone.open('/')
  await button(top, '双列').tap()
  const card = page.locator(`.post-item[data-post-id="${postId}"]`)
  await expect(async () => {
    await page.locator('.scene-list').evaluate(list => list.scrollBy(0, 300))
    await expect(card.locator('.post-text')).toBeInViewport({ ratio: 1, timeout: 200 })
  }).toPass({ intervals: [50] })
  const text = await atRest(card.locator('.post-text'))
  const place = (await card.boundingBox())!
  await text.tap({ position: { x: 4, y: 4 } })

  await button(top.locator('.comment-bar'), /^点赞/).tap()
  await expect(top.getByAltText('点赞成功获得')).toBeVisible()
  await page.goBack()
  await expect(button(top, '红包已领取')).toBeVisible()
  await button(top, /^打赏/).tap()
  await top.getByLabel('自定义金额').fill('10.5')
  const sheet = dialogWith(top, '自定义金额')
  await expect(sheet).not.toContainText('--')
  await button(sheet, '打赏').dblclick()
  await expect(page.getByText('打赏成功')).toBeVisible()
  await expect(top.getByTitle('阿柚')).toHaveCount(1)
  expect(sandbox.world.ledger.coins(gamerId) - coins).toBe(10_50)

  await page.goBack()
  await expect(top).toHaveAttribute('data-page', 'pages/post/post')
  await expect(card).toContainText('红包已领取')
  await expect(button(card, /^点赞/)).toHaveAttribute('aria-pressed', 'true')
  await expect.poll(async () => (await card.boundingBox())!.y).toBe(place.y)
})

test('2,000 comments stay under 1,500 elements, a like outlives its row, and my new comment is shown @iphone', async ({
  phone,
}) => {
  const { page, top } = phone
  await phone.loginAs()
  await phone.open(address(CROWDED))
  const like = top.locator('.post-comment').filter({ hasText: '共25条回复' }).getByLabel('点赞评论')
  await (await atRest(like)).tap()
  const liked = await like.textContent()

  // Thirty pages would be some 7,000 elements if all rows were kept.
  const scroller = top.locator('.scroller')
  let pages = 0
  page.on('response', response => (pages += Number(response.url().endsWith('/pagePostCommentForPostDetail'))))
  await expect(async () => {
    await scroller.evaluate(one => one.scrollTo(0, one.scrollHeight))
    expect(pages).toBeGreaterThanOrEqual(30)
  }).toPass({ intervals: [20] })
  expect(await page.locator('*').count()).toBeLessThan(1500)

  await button(top, '说点什么...').tap()
  await send(phone, '看到这里了')
  await expect(rowWith(top, '看到这里了')).toBeInViewport({ ratio: 1 })
  await expect(like).toHaveAttribute('aria-pressed', 'true')
  await expect(like).toHaveText(liked!)
})

test('follow, report and block an author; a tip waits while I recharge', async ({ phone, sandbox }) => {
  const { page, top } = phone
  const { community, ledger } = sandbox.world
  const post = seeded(sandbox, one => one.isAcceptBounty && one.redPacket)
  const { postId, gamerId } = Object.assign(post, { content: `&${'👨‍👩‍👧'.repeat(70)}` })
  await phone.loginAs()
  await phone.open(address(postId))
  await button(top, '关注').tap()
  await expect(button(top, '关注')).toHaveCount(0)

  await button(top, '更多').tap()
  await top.getByRole('button', { name: '举报' }).tap()
  await expect(top).toHaveAttribute('data-page', 'pagesGamer/report')
  const query = Object.fromEntries(new URL(page.url()).searchParams)
  expect(query).toEqual({ content: `&${'👨‍👩‍👧'.repeat(59)}`, type: 'DT', gamerId, sourceId: postId })
  await page.goBack()

  const sheet = dialogWith(top, '自定义金额')
  await button(top, /^打赏/).tap()
  await top.getByLabel('自定义金额').fill('700')
  await expect(sheet).toContainText('680')
  await button(sheet, '打赏').tap()
  await expect(top).toHaveAttribute('data-page', 'pagesOrder/walletRecharge')
  ledger.tip(HELPER, ASKER, 20_00, { type: '动态打赏', summary: '' })
  await page.goBack()
  await expect(sheet.locator('footer')).toContainText('700')
  await button(sheet, '打赏').tap()
  await expect(page.getByText('打赏成功')).toBeVisible()
  expect(ledger.coins(ASKER)).toBe(0)

  await button(top, '更多').tap()
  await top.getByRole('button', { name: '拉黑' }).tap()
  await expect(top).toHaveAttribute('data-page', 'pages/post/post')
  expect(community.blocks.has(ASKER, gamerId)).toBe(true)
})

test('links: a failed load, a video that stops when covered, a deleted post, a guide', async ({ phone, sandbox }) => {
  const { page, top } = phone
  const post = seeded(sandbox, one => one.mediaInfo?.source === 'velt' && one.gameId)
  await phone.loginAs(sandbox.world.gamers.get(post.gamerId)!.nickName)
  sandbox.faults.add({ path: '/getPostDetailInfoById/', status: 503, times: 1 })
  await phone.open(address(post.postId))
  await button(top, '点击重试').tap()

  const video = page.locator('video')
  await video.evaluate((one: HTMLVideoElement) => Object.assign(one, { muted: true, loop: true }).play())
  await top.locator('.post-game').tap()
  await expect(video).toHaveJSProperty('paused', true)
  await page.goBack()

  await button(top, '更多').tap()
  await top.getByRole('button', { name: '删除' }).tap()
  await button(top, '确认').tap()
  await expect(top).toHaveAttribute('data-page', 'pages/post/post')
  await phone.open(address(post.postId))
  await expect(top.getByText('动态不存在')).toBeVisible()
  await expect(page.getByText('已被删除')).toHaveCount(0)

  await phone.open(address(sandbox.world.community.guides[0]!.postId))
  await expect(top.getByRole('heading', { name: '三个小目标' })).toBeVisible()
  await expect(top.getByRole('heading', { name: /^评论 [1-9]/ })).toBeAttached()
})

test('a deleted comment and a blocked gamer leave the list and its count', async ({ phone, sandbox }) => {
  const { top } = phone
  const { postId } = seeded(sandbox, ({ dataType, commentNum }) => dataType === 'post' && !commentNum)
  await phone.loginAs()
  await phone.open(address(postId))
  await button(top, '说点什么...').tap()
  await send(phone, '只有我')
  await expect(top.getByRole('heading', { name: '评论 1' })).toBeAttached()
  await hold(phone, rowWith(top, '只有我').locator('.comment-text'))
  await button(top, '删除').tap()
  await expect(top.getByRole('heading', { name: '评论 0' })).toBeAttached()
  await expect(top.getByText('静候佳音~')).toBeAttached()

  await phone.open(address(CROWDED))
  const second = top.locator('.post-comment').nth(1)
  const author = await second.locator('header button').first().textContent()
  await hold(phone, second.locator('.comment-text').first())
  await button(top, '拉黑').tap()
  await expect(rowWith(top, author!)).toHaveCount(0)
  const { comments, community, gamers } = sandbox.world
  const others = comments
    .of(community.posts.find(post => post.postId === CROWDED)!)
    .filter(({ gamerId }) => gamers.get(gamerId)!.nickName !== author)
  await expect(top.getByRole('heading', { name: `评论 ${others.length}` })).toBeAttached()
})
