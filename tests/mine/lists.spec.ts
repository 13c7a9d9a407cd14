import { emptied } from '../../sandbox/families/redPacket/cashHistory'
import { expect, test } from '../fixtures'
import { button, gate, tapTwice } from '../steps'

test('a player goes through her fans, follows, red packets, content and groups', async ({
  page,
  top,
  open,
  loginAs,
  sandbox,
}) => {
  test.slow()
  const { community, redPackets } = sandbox.world
  const rows = top.getByRole('article')
  const row = (text: string) => rows.filter({ hasText: text })
  const toTab = (name: string) => top.getByRole('tab', { name }).tap()
  await loginAs('阿柚')

  await test.step('following a fan back, with a double tap', async () => {
    await open('/pagesMy/myFans')
    await expect(top.getByRole('heading', { name: '我的粉丝' })).toHaveText('我的粉丝(5)')
    await expect(button(row('北巷'), '已互关')).toBeVisible()
    // Deep in a long list, reading all its pages again would take seconds.
    sandbox.faults.add({ path: '/relation/getMyFansList', drop: true })
    await tapTwice(button(row('机械师老周'), '回关'))
    await expect(button(row('机械师老周'), '已互关')).toBeVisible()
  })

  await test.step("the list shows a follow from the fan's home page", async () => {
    await button(rows, '铁锅炖自己').tap()
    await top.locator('.follow-button').tap()
    await expect(top.locator('.follow-button')).toBeHidden()
    await button(top, '返回').tap()
    await expect(button(row('铁锅炖自己'), '已互关')).toBeVisible()
    sandbox.faults.clear()
  })

  await test.step('the newest follow is on top, and a double tap unfollows nobody else', async () => {
    await open('/pagesMy/myFollow')
    await expect(rows).toContainText(['铁锅炖自己', '机械师老周', '南瓜马车', '北巷', '夜航船'])
    await tapTwice(button(row('南瓜马车'), '已关注'))
    await expect(top.getByRole('heading', { name: '我的关注' })).toHaveText('我的关注(4)')
    await expect(rows).toContainText(['铁锅炖自己', '机械师老周', '北巷', '夜航船'])
  })

  await test.step('red packets: this month at first, all time after a change of tab', async () => {
    const now = Date.now()
    const packet = (senderId: string, gamerId: string, amount: number, at: number) =>
      emptied({
        redPacketId: String(amount),
        type: 'GR',
        senderId,
        sentAt: at,
        takers: [{ gamerId, amount, at }],
      })
    const earlier = now - 40 * 86_400_000
    redPackets.all.clear()
    for (const one of [
      packet('20002', '20001', 110, now),
      packet('20003', '20001', 220, earlier),
      packet('20001', '20002', 500, earlier),
    ])
      redPackets.all.set(one.redPacketId, one)
    const total = top.getByText('总计')
    await open('/pagesMy/myRedpack')
    await expect(rows).toHaveText([/私\+ 1\.10夜航船/])
    await expect(total).toHaveText('总计：￥1.10')

    sandbox.faults.add({ path: '/redPacket/getMySendRedpacketStatistics', drop: true })
    await toTab('我发出的')
    await expect(rows).toHaveText([/- 5\.00/])
    await expect(button(total, '点击重试')).toBeVisible()
    sandbox.faults.clear()
    await button(total, '点击重试').tap()
    await expect(total).toHaveText('总计：￥5.00')

    await button(top, '选择时间').tap()
    await button(top, '确认').tap()
    await expect(total).toHaveText(/^\s*\d{4}年\d+月 总计：￥0\.00\s*$/)
    await expect(top.getByText('暂无记录')).toBeVisible()

    await toTab('我收到的')
    await expect(total).toHaveText('总计：￥3.30')
    await expect(rows).toHaveCount(2)
  })

  await test.step('content: a late tab stays out, and a deleted question goes at once', async () => {
    await open('/pagesMy/myPost')
    await expect(rows.first()).toBeVisible()
    const { until, release } = gate()
    sandbox.faults.add({ path: '/post/pageQueryPosts', until, times: 1 })
    await Promise.all([page.waitForRequest(/pageQueryPosts/), toTab('点评')])
    await toTab('问答')
    await expect(rows).toHaveText([/邀请回答/])
    release()

    await button(rows, '更多').tap()
    await button(top, '删除').tap()
    await button(top, /^确[认定]$/).tap()
    await expect(top.getByText('这里什么都没有')).toBeVisible()
    expect(community.posts.filter(post => post.gamerId === '20001' && post.dataType === 'wenda')).toEqual([])

    await toTab('点评')
    await button(rows, '更多').tap()
    await button(top, '编辑').tap()
    await top.getByLabel('点评内容').fill('二周目更好玩')
    await button(top, '更新').tap()
    await expect(rows).toContainText('二周目更好玩')
    await rows.locator('.post-comment').tap()
    await expect(page).toHaveURL(/postDetail\?postId=\d+&type=game_comment&withInput=true/)
  })

  await test.step('a group opens its chat', async () => {
    await open('/pages/message/message')
    await button(top, '我的群组').tap()
    await button(top, '周末开黑小队').tap()
    await expect(top.getByText('不来就抓阄')).toBeVisible()
  })
})
