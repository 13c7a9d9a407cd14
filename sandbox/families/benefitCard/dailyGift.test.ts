// @vitest-environment node
import { expect, it } from 'vitest'
import { DAY } from '../../clock'
import { openSandbox } from '../../openSandbox'

it('a card gives its holder one gift bag a day, while it is valid and has any', async () => {
  const { as, world } = openSandbox()
  // Gives the new receive status on success and the refusal's code otherwise, so both can be
  // compared in one list.
  async function receive(cardId: string, gamerId = '20001') {
    const { code, data } = await as(gamerId).post('/benefitCard/receiveTodayGift', { cardId })
    return data?.[0]?.receiveStatus ?? code
  }
  const memberLine = async () =>
    (await as('20001').get('/morvane/getMemberUnionCardInfo/:gameId', { gameId: '1001' })).data

  // Card 6001 belongs to this game and has 11 of 30 bags received, the last one yesterday.
  expect(await memberLine()).toMatchObject({ isOpen: true, cardGiftClaimDes: '1个礼包待领取' })
  expect(await receive('6001', '20002')).toBe('benefitCard.notHeld')
  expect([await receive('6001'), await receive('6001')]).toEqual(['RECEIVED', 'benefitCard.receivedToday'])
  expect(await memberLine()).toMatchObject({ cardGiftClaimDes: '查看我的权益卡' })
  // Six of seven bags were received before, so this is the last, and DONE wins over RECEIVED.
  expect(await receive('6004')).toBe('DONE')

  world.clock.advance(DAY)
  // The weekly card is still valid on this day but has no bag left.
  expect([await receive('6001'), await receive('6004')]).toEqual(['RECEIVED', 'benefitCard.noGiftLeft'])
  // Twenty days have now passed in all, and the card had nineteen left at the start.
  world.clock.advance(19 * DAY)
  expect(await receive('6001')).toBe('benefitCard.notHeld')
  expect(await memberLine()).toMatchObject({ isOpen: false })
})
