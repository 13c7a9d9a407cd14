/*
 * Sends red packets from one phone and opens them on another, with the ledger as the judge of what
 * was really paid. The first test goes through the tools of a private chat. The second sends a
 * coin packet to a group, lets a member open it, and then sends a paid packet that is shared by
 * link. Its steps build on each other: the member's chat stays open from the start, and the packet
 * count taken at the top is used throughout.
 */
import { chatOn } from '../chat/fixtures'
import { expect, test } from '../fixtures'
import { button, closePaidOnce, closeUnsure, loseResponses, tapTwice } from '../steps'
import { answer } from '../wallet/rechargeSteps'

const GROUP = 'redPackets' // the seeded group of all players

test('a packet from the tools of a chat is there for both at once, and moves its amount to the cent @iphone', async ({
  phone,
  sandbox,
  loginAs,
  secondUser,
}) => {
  const { top } = phone
  // A function, since both balances are needed again after sending and after opening. The order is
  // sender, then taker.
  const coins = () => ['20001', '20007'].map(gamerId => sandbox.world.ledger.coins(gamerId))
  const [mine = 0, theirs = 0] = coins()
  await loginAs('阿柚')
  // Both chats are open before anything is sent, so the card has to arrive in a list that is
  // already on screen.
  const [me, friend] = [chatOn(phone), chatOn(await secondUser('风见'))]
  await me.open('C2CZAVADIZA20007')
  await friend.open('C2CZAVADIZA20001')

  await button(top, '更多功能').tap()
  await expect(button(top, 'V币红包')).toBeVisible()
  await expect(button(top, '现金红包')).toBeVisible()
  await button(top, 'V币红包').tap()
  await top.getByLabel('金额').fill('5.2')
  await top.getByLabel('祝福语').fill('请你喝奶茶')
  await button(top, '塞钱进红包').tap()
  const card = friend.list.getByRole('button', { name: /请你喝奶茶/ })
  await expect(card).toBeVisible()
  await expect(me.list.getByRole('button', { name: /请你喝奶茶/ })).toBeInViewport()
  // Amounts are in hundredths of a coin, so 5.2 coins are 520. The sender pays at once, while the
  // taker gains nothing before opening.
  expect(coins()).toEqual([mine - 5_20, theirs])

  await card.tap()
  await button(friend.top, '开红包').tap()
  await expect(friend.top.locator('.mine b')).toHaveText('5.20')
  expect(coins()).toEqual([mine - 5_20, theirs + 5_20])
})

test('a packet sent from one phone is opened on another, and a paid one is shared by its link @iphone', async ({
  phone,
  sandbox,
  loginAs,
  secondUser,
}) => {
  const { page, top, open } = phone
  const { ledger, redPackets } = sandbox.world
  const [sender, taker] = ['20001', '20007'] // 阿柚 and 风见
  // Taken before the first packet, so later checks count just what this test sends.
  const [before, count] = [ledger.coins(sender), redPackets.all.size]
  await loginAs('阿柚')
  const second = await secondUser('风见')
  const friend = chatOn(second)
  await friend.open(`GROUP${GROUP}`)

  await test.step('a lost response and a double tap send one lucky packet of coins', async () => {
    await open(`/pagesRedpack/VgiveRedpack?receiveType=GROUP&redPacketType=PT&imRoomId=${GROUP}`)
    await button(top, /^类型/).tap()
    await top.getByRole('radio', { name: '拼手气红包' }).tap()
    await button(top, '确定').tap()
    await top.getByLabel('数量').fill('2')
    await top.getByLabel('金额').fill('1.25')
    await button(top, '塞钱进红包').tap()
    await expect(page.getByText('只允许一位小数')).toBeVisible()
    await top.getByLabel('金额').fill('6.6')
    await top.getByLabel('祝福语').fill('今晚开黑')
    // The first attempt loses its response, so the sender is left unsure. After the restore a
    // double tap tries again. The three taps together may cost 660 hundredths and create one
    // packet, which the last line of the step checks as a pair.
    const restore = await loseResponses(page, '/sendVcoinRedPacket')
    await button(top, '塞钱进红包').tap()
    await closeUnsure(page)
    await restore()
    await tapTwice(button(top, '塞钱进红包'))
    await closePaidOnce(page)
    await expect(page).not.toHaveURL(/VgiveRedpack/)
    expect([before - ledger.coins(sender), redPackets.all.size - count]).toEqual([6_60, 1])
  })

  await test.step('it arrives, and pays whoever opens it once', async () => {
    const coins = ledger.coins(taker)
    const card = friend.list.getByRole('button', { name: /今晚开黑/ })
    await card.tap()
    await tapTwice(button(friend.top, '开红包'))
    await expect(friend.top.getByText('已存入V币余额')).toBeVisible()
    // How a lucky packet is split is not known beforehand, so the share is measured on the ledger
    // and the page has to show the same: 312 hundredths would read 3.12.
    const share = ledger.coins(taker) - coins
    expect(share).toBeGreaterThan(0)
    await expect(friend.top.locator('.mine b')).toHaveText((share / 100).toFixed(2))
    await button(friend.top, '关闭').tap()
    await expect(card).toContainText('已领取')
  })

  await test.step('a cancelled payment sends nothing; a paid packet can be shared', async () => {
    await open(`/pagesRedpack/giveRedpack?receiveType=GROUP&redPacketType=SQ&imRoomId=${GROUP}`)
    await top.getByLabel('数量').fill('3')
    await top.getByLabel('金额').fill('0.05')
    await button(top, '塞钱进红包').tap()
    await answer(page, '取消')
    await expect(page.getByText('支付失败')).toBeVisible()
    // Still one, the coin packet of the first step: the cancelled payment added none.
    expect(redPackets.all.size - count).toBe(1)
    await button(top, '塞钱进红包').tap()
    await answer(page, '确认支付')
    await expect(page.getByText('发送成功')).toBeVisible()
    // Keys come in the order of insertion, so the last one belongs to the packet just sent.
    // Nothing else may be sent before this line.
    const [redPacketId] = [...redPackets.all.keys()].slice(-1)

    // Set on the world before the taker opens the link, so that the page loads with it.
    sandbox.world.accounts.get(taker)!.hasAlipay = true
    await second.open(`/pagesRedpack/shareRedpack?redpackcode=${redPacketId}`)
    await button(friend.top, '立即领取').tap()
    await expect(friend.top.getByText('已领取1/3个，共0.05元')).toBeVisible()
    await expect(button(friend.top, '分享')).toBeVisible()
  })
})
