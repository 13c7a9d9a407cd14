import { drifts, fillChat } from './chatMeasures.mjs'
import { heapGrowth, likeLatency, openingRatio, typing } from './interaction.mjs'
import { mainPages, otherPages, reopening, sellerPages } from './pages.mjs'
import { flick } from './scrolling.mjs'
import { startRatio, startWeight } from './start.mjs'

const USER = '阿柚'
const PARTNER = '陈皮'
const SELLER = '夜航船'

/** @typedef {import('./lab.mjs').Phone} Phone */

/**
 * @typedef {object} Measure
 * @property {string} name Its first word is the group.
 * @property {number} limit What is found may be as high.
 * @property {(phone: Phone) => Promise<number>} measure
 * @property {string} [as] the gamer who is logged in
 * @property {import('../sandbox/world').WorldOptions} [world]
 * @property {boolean} [isExtra] runs only when it is asked for
 */

/** @param {string} address @param {string} row @param {(phone: Phone) => Promise<unknown>} [prepare] */
const scrolling = (address, row, prepare) => async (/** @type {Phone} */ phone) => {
  await phone.open(address)
  await prepare?.(phone)
  return flick(phone, row)
}

/** Gives the user another 90 orders like one of theirs. @param {Phone} phone */
function addOrders({ sandbox: { world } }) {
  const { buyerId, skuId, total } = world.c2c.all()[0]
  world.ledger.deposit(buyerId, 90 * total, { type: '充值', summary: '微信充值' })
  const terms = { skuId, skuVersion: world.catalogue.sellerSku(skuId).skuVersion, choice: '', payAmount: total }
  for (let count = 0; count < 90; count++) world.c2c.create(buyerId, terms)
}

const pages = (table, options) =>
  Object.entries(table).map(([name, [limit, ...visit]]) => ({
    name: `pages: ${name} again, in times of a minimal page`,
    limit,
    as: USER,
    measure: reopening(...visit),
    ...options,
  }))

/** @type {Measure[]} */
export const measures = [
  { name: 'start: the first post, in times of a minimal page', limit: 3.6, measure: startRatio(1) },
  { name: 'start: the same, slowed 4 times', limit: 3.6, measure: startRatio(4) },
  { name: 'start: kB of script and styles', limit: 130, measure: startWeight },

  ...[
    { name: 'the feed', limit: 3.2, measure: scrolling('/', '[data-post-id]') },
    {
      name: 'the feed in one column',
      limit: 2.2,
      measure: scrolling('/', '[data-post-id]', ({ top }) => top.getByRole('button', { name: '双列' }).tap()),
    },
    {
      name: 'a chat',
      limit: 3.2,
      as: USER,
      measure: phone => scrolling(fillChat(phone.sandbox, USER, PARTNER, 1000).address, '.message-li')(phone),
    },
    {
      name: 'my orders',
      limit: 2.1,
      as: USER,
      measure(phone) {
        addOrders(phone)
        return scrolling('/pagesStdsrvOrder/index', '.order-list-card')(phone)
      },
    },
    {
      name: '500 conversations',
      limit: 3,
      as: USER,
      world: { conversations: 500 },
      measure: scrolling('/pages/message/message', '.conversation'),
    },
  ].map(one => ({ ...one, name: `scroll: a frame of ${one.name}, in times of a minimal page` })),

  ...pages(mainPages),
  ...pages(otherPages, { isExtra: true }),
  ...pages(sellerPages, { isExtra: true, as: SELLER }),

  { name: 'heap after fifty pages, in times of that after twenty', limit: 1.1, measure: heapGrowth },
  { name: 'like: the frame after the tap that shows it', limit: 1, as: USER, measure: likeLatency },
  { name: 'typing: a key in a long post, in times of a minimal page', limit: 1.4, as: USER, measure: typing },
  {
    name: 'chat: opening 5,000 messages, in times of 20',
    limit: 1.2,
    as: USER,
    measure: phone =>
      openingRatio(
        phone,
        fillChat(phone.sandbox, USER, PARTNER, 5000).address,
        fillChat(phone.sandbox, USER, '咸鱼翻身', 20).address,
      ),
  },
  {
    name: 'chat: px that the message being read moves as others come and go',
    limit: 1,
    as: USER,
    measure: async ({ page, sandbox }) =>
      Math.max(...Object.values(await drifts(page, sandbox, fillChat(sandbox, USER, PARTNER, 120)))),
  },
]
