/*
 * Sets up a sandbox for tests of C2C orders and wraps its calls in short helpers. `buy` or
 * `create` comes first; the order's id then goes to `take`, which looks up the step's side,
 * endpoint and usual fields in `steps`, and to `read`. Each call of `openTrade` opens its own
 * sandbox.
 */
import type { C2cOrderCardData } from '../../../src/api/c2cChat'
import type { Endpoint } from '../../../src/api/contract'
import { chatUser } from '../../chat/users'
import { cast } from '../../market/catalogue/seeds/cast'
import { openSandbox } from '../../openSandbox'

export const BUYER = '20007'
/** 50 coins, 42.50 as a first order. */
export const SKU = `5101${cast.seller}`

/**
 * Serves the request, its rejection and the appeal alike. A refund request with the reason 其他
 * needs a description, so it can't be left out here.
 */
const said = { reason: '其他', description: '说明', images: 'img/a.jpg,img/b.jpg' }
const steps = {
  accept: ['seller', 'POST /c2c/order/confirmAccept/:orderId'],
  decline: ['seller', 'POST /c2c/order/rejectAccept/:orderId'],
  cancel: ['buyer', 'POST /c2c/order/cancel/:orderId'],
  prove: [
    'seller',
    'POST /c2c/order/uploadScreenshot',
    { screenshotDesc: '打完了', screenshots: 'img/a.jpg,img/b.jpg' },
  ],
  finish: ['buyer', 'POST /c2c/order/confirmFinish/:orderId'],
  review: ['buyer', 'POST /c2c/comment/submit', { star: 4, content: '不错', tags: ['很有耐心'] }],
  complain: ['buyer', 'POST /c2c/order/applyRefund', said],
  agree: ['seller', 'POST /c2c/order/agreeRefund/:orderId'],
  reject: ['seller', 'POST /c2c/order/rejectRefund', said],
  giveIn: ['buyer', 'POST /c2c/order/customerCancelRefund/:orderId'],
  appeal: ['buyer', 'POST /c2c/order/customerAppeal', said],
  delete: ['buyer', 'POST /c2c/order/customerDeleteOrder/:orderId'],
} satisfies Record<string, ['buyer' | 'seller', Endpoint, object?]>
export type Step = keyof typeof steps

/** For tests: a buyer without a past and with 100 coins, and a seller, who logs in with the first call. */
export function openTrade() {
  const sandbox = openSandbox({ posts: 10 })
  const { world, as } = sandbox
  const { chat, ledger } = world
  // Deposits just the difference, so the balance is exactly 100 coins: with 30_00 there already,
  // 70_00 would be added.
  ledger.deposit(BUYER, 100_00 - ledger.coins(BUYER), { type: '充值', summary: '充值' })
  const create = (changes: object = {}, buyerId = BUYER) =>
    as(buyerId).send('POST /c2c/order/create', {
      ...{ skuId: SKU, skuVersion: 1, price: '50.00', couponId: '', remark: '' },
      ...changes,
    })

  return {
    ...sandbox,
    create,
    // For purchases that should succeed: it reads `data` unchecked. Use `create` to look at a
    // refusal.
    buy: async (changes?: object) => (await create(changes)).data!.orderId,
    /** By the side whose step it is, unless `gamerId` names somebody else. */
    take(step: Step, orderId: string, changes: object = {}, gamerId?: string) {
      // Later fields win, so `changes` can blank or replace a step's usual fields, and even the
      // order's id.
      const [side, endpoint, fields] = steps[step]
      return as(gamerId ?? (side === 'buyer' ? BUYER : cast.seller)).send(endpoint, { orderId, ...fields, ...changes })
    },
    read: async (orderId: string, gamerId = BUYER) =>
      (await as(gamerId).get('/c2c/order/:orderId/info', { orderId })).data!,
    /** The cards in the pair's chat, oldest first. */
    cards: () =>
      chat
        .room(chatUser(BUYER), `C2C${chatUser(cast.seller)}`)
        .messages.flatMap(({ content, from }) =>
          content.type === 'TIMCustomElem' ? { ...(JSON.parse(content.payload.data) as C2cOrderCardData), from } : [],
        ),
  }
}
