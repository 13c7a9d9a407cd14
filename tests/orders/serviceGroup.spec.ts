import { chatAddress } from '../../bench/chatMeasures.mjs'
import { DAY, MINUTE, SECOND } from '../../sandbox/clock'
import type { World } from '../../sandbox/world'
import { chatOn } from '../chat/fixtures'
import { expect, test, type Phone } from '../fixtures'
import { addPicture, button, dialogWith, loseResponses, tapTwice } from '../steps'
import { confirmPayment } from './purchaseSteps'

const BUYER = '20007'
const SELLER = '20002'
const PRODUCT = '4101'

function groupOn(phone: Phone) {
  const { top } = phone
  const dialog = (text: string) => dialogWith(top, text)
  return {
    ...chatOn(phone),
    card: top.getByRole('region', { name: '服务状态' }),
    firstView: top.getByRole('region', { name: '选择游戏角色' }),
    dialog,
    /** Taps a button of the popup that shows `text`. */
    answer: (text: string, name: string | RegExp) => button(dialog(text), name).tap(),
    enter: (imGroupId: string, query = '') => phone.open(chatAddress(`GROUP${imGroupId}`) + query),
    async menu(name: string) {
      await button(top, '更多操作').tap()
      await top.getByRole('menuitem', { name }).tap()
    },
  }
}

function matchedOrder({ clock, stdsrv }: World) {
  const group = stdsrv.order(BUYER, { productId: PRODUCT, skuId: `${PRODUCT}01` })
  clock.advance(2 * SECOND)
  return group
}

test.beforeEach(({ sandbox, loginAs }) => loginAs(sandbox.world.gamers.get(BUYER)!.nickName))

test('a consultation becomes an order that is served, proven, finished and reviewed @iphone', async ({
  phone,
  secondUser,
  sandbox,
}) => {
  const { clock, ledger, stdsrv } = sandbox.world
  const coins = ledger.coins(BUYER)
  const income = ledger.income(SELLER)
  const buyer = groupOn(phone)
  const gamer = groupOn(await secondUser('夜航船'))

  const group = stdsrv.consult(BUYER, PRODUCT)
  await buyer.enter(group.imGroupId)
  await expect(buyer.card).toContainText('星海同游')
  await expect.poll(() => group.lastHeartbeatAt).toBeDefined()
  clock.advance(2 * SECOND)
  await gamer.enter(group.imGroupId)
  await buyer.say('现在能玩吗')
  await expect(gamer.row('现在能玩吗')).toBeVisible()

  await button(buyer.card, '立即下单').tap()
  await button(buyer.top, '确认下单').tap()
  await confirmPayment(buyer.page)
  await expect(buyer.card).toContainText('待开始')
  await expect(buyer.card).toContainText('夜航船')
  const paid = coins - ledger.coins(BUYER)
  expect(paid).toBe(group.order!.sku.price)

  await button(buyer.firstView, '现在绑定').tap()
  await buyer.top.getByRole('textbox', { name: '角色昵称' }).fill('小风')
  await buyer.top.getByRole('textbox', { name: '区服' }).fill('代充一区')
  await buyer.answer('编辑游戏角色', '保存')
  await expect(buyer.dialog('区服违规,无法保存')).toBeVisible()
  await buyer.top.getByRole('textbox', { name: '区服' }).fill('一区')
  await buyer.answer('编辑游戏角色', '保存')
  await loseResponses(buyer.page, '/stdsrv/order/sendGameAccount', { times: 1 })
  await tapTwice(button(buyer.firstView, '确定'))
  await expect(gamer.row('小风')).toHaveCount(1)
  await expect(buyer.firstView).toBeHidden()
  await button(buyer.top, '游戏名片').tap()
  await expect(buyer.dialog('共1个')).toContainText('当前')
  await buyer.answer('角色名片', '关闭')

  // The invitation comes once, also to somebody who ignored it.
  await expect(gamer.firstView).toBeVisible()
  await gamer.enter(group.imGroupId)
  await button(gamer.top, '游戏名片').tap()
  await gamer.top.getByRole('tab', { name: '所有人' }).tap()
  await expect(gamer.dialog('角色名片')).toContainText(/小风.*一区.*夜航船.*未填写/)
  await gamer.answer('角色名片', '关闭')
  await expect(gamer.firstView).toBeHidden()

  await button(gamer.card, '开始服务').tap()
  await tapTwice(button(gamer.dialog('请确认开始服务'), '确认'))
  await expect(buyer.card).toContainText('服务中')

  await button(gamer.card, '完成服务').tap()
  await gamer.top.getByPlaceholder('请输入已服务的文案说明').fill('三局都赢了')
  await addPicture(gamer.dialog('上传凭证'))
  await gamer.answer('上传凭证', '提交')
  await expect(buyer.row('三局都赢了')).toBeVisible()

  await button(buyer.card, '确认完成').tap()
  await buyer.answer('请确认vez已全部完成服务', '确认完成')
  for (const side of [buyer, gamer]) await expect(side.top).toContainText('服务已完成，已经不能继续沟通了')

  await button(buyer.list, '去评价').tap()
  await buyer.top.getByPlaceholder('聊聊您的感受').fill('下次还来')
  await buyer.answer('总评', '确认')
  await buyer.answer('评价成功', '确认')
  await button(gamer.list, '查看评价').tap()
  await expect(gamer.dialog('下次还来')).toBeVisible()

  await button(buyer.card, '再来一单').tap()
  await expect(button(buyer.top, '确认下单')).toBeVisible()

  clock.advance(3 * DAY)
  expect([ledger.coins(BUYER), ledger.income(SELLER)]).toEqual([coins - paid, income + paid * 0.9])
})

test('a customer who responds once and then misses the call cancels and gets the coins back', async ({
  phone,
  secondUser,
  sandbox,
}) => {
  const { clock, ledger, stdsrv } = sandbox.world
  const coins = ledger.coins(BUYER)
  const group = matchedOrder(sandbox.world)
  stdsrv.start(group.imGroupId, SELLER)
  clock.advance(5 * MINUTE)
  const buyer = groupOn(phone)
  const gamer = groupOn(await secondUser('夜航船'))
  for (const side of [buyer, gamer]) await side.enter(group.imGroupId)

  async function report() {
    await gamer.menu('客户异常反馈')
    await gamer.answer('请选择异常原因', '确认')
    await expect(gamer.dialog('已向客户发送提示').getByRole('timer')).toBeVisible()
  }
  await report()
  await buyer.answer('请在限时内进行应答', '确认响应')
  await gamer.answer('客户已响应，请继续服务', '确认')

  await report()
  clock.advance(MINUTE)
  await expect(gamer.dialog('客户超时未响应')).toBeVisible()
  await buyer.top.getByRole('checkbox', { name: '举报vez' }).tap()
  await buyer.top.getByLabel('举报理由').fill('我一直在线')
  await buyer.answer('您已超时未响应服务', '取消订单')
  const sent = buyer.page.waitForRequest(/cancelOrder/)
  await buyer.top.getByRole('dialog', { name: '取消订单' }).getByRole('button', { name: '确认' }).tap()
  expect((await sent).postDataJSON()).toMatchObject({
    scene: 'DD_SRVING_ABNORMAL_CANCEL',
    isTipOffQvp: true,
    tipOffReason: '我一直在线',
  })
  await buyer.answer('订单取消成功', '确认')

  await expect(buyer.card).toContainText('已取消')
  await expect(button(gamer.dialog('客户已取消订单'), '返回接单平台')).toBeVisible()
  expect(ledger.coins(BUYER)).toBe(coins)
})

test('the customer refuses a refund proposed behind another page, and can read the review after an appeal', async ({
  phone,
  sandbox,
}) => {
  const { stdsrv } = sandbox.world
  const group = matchedOrder(sandbox.world)
  const { imGroupId } = group
  stdsrv.start(imGroupId, SELLER)
  const buyer = groupOn(phone)
  await buyer.enter(imGroupId)
  await expect(buyer.card).toContainText('服务中')

  // The push doesn't reach a covered page.
  await button(buyer.top, '订单详情').tap()
  await expect(buyer.card).toBeHidden()
  stdsrv.judge(group, 'ask', '')
  await phone.page.goBack()
  await buyer.answer('客服已替你发起售后退款处理', '同意发起退款')
  await buyer.answer('不想玩了', '关闭')
  await buyer.answer('客服已替你发起售后退款处理', /取消退款/)
  await expect(button(buyer.card, '确认完成')).toBeVisible()

  stdsrv.finish(imGroupId, BUYER)
  stdsrv.comment(imGroupId, BUYER, { star: 2, content: '提前下线了', imgs: [] })
  stdsrv.appeal(imGroupId, BUYER, { reason: '服务时长不足' })
  await expect(buyer.card).toContainText('退款中')
  await button(buyer.list, '查看评价').last().tap()
  await expect(buyer.dialog('提前下线了')).toBeVisible()
})

test('the customer replaces the gamer, meets the cooldown, and cancels past the warning', async ({
  phone,
  sandbox,
}) => {
  const { clock, ledger } = sandbox.world
  const coins = ledger.coins(BUYER)
  const group = matchedOrder(sandbox.world)
  const buyer = groupOn(phone)
  await buyer.enter(group.imGroupId)

  await buyer.menu('替换vez')
  await buyer.top.getByRole('checkbox', { name: '夜航船' }).tap()
  await tapTwice(button(buyer.top, '确认替换（1）'))
  await buyer.top.getByRole('radio', { name: '其他' }).tap()
  await buyer.top.getByLabel('其他原因').fill('想换个节奏')
  await buyer.answer('请选择替换vez的原因', '确认')
  await expect(buyer.card).not.toContainText('夜航船')
  expect(group.notes).toEqual(['想换个节奏'])
  clock.advance(2 * SECOND)
  await expect(buyer.card).toContainText('待开始')

  await buyer.menu('替换vez')
  await expect(buyer.top.getByRole('timer')).toContainText('00:')
  await button(buyer.top, '确定').tap()

  await buyer.menu('取消订单')
  await buyer.top.getByRole('dialog', { name: '取消订单' }).getByRole('button', { name: '确认' }).tap()
  await button(buyer.top, '继续取消').tap()
  await buyer.answer('订单取消成功', '确认')
  await expect(buyer.top).toContainText('服务已取消，已经不能继续沟通了')
  expect(ledger.coins(BUYER)).toBe(coins)
})
