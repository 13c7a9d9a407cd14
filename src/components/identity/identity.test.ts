import { flushPromises, mount } from '@vue/test-utils'
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { h } from 'vue'
import { mixConfig } from '@/mixins/basics'
import { useAppStore } from '@/store'
import { session } from '@/utils/session/session'
import { openPage, openUrls, settled } from '../../../tests/inPage'
import MineMemberView from '@/components/mineMemberView/MineMemberView.vue'
import GamerIdentityMark from './GamerIdentityMark.vue'
import IdentityTypesTips from './IdentityTypesTips.vue'

vi.mock('@/utils/chat/imUtil')

const { disableMv } = mixConfig
let global: Awaited<ReturnType<typeof openPage>>['global']
beforeEach(async () => {
  localStorage.clear()
  mixConfig.disableMv = false
  ;({ global } = await openPage())
  session.userInfo({ gamerId: '1', nickName: '', avatar: '', username: '13800000000' })
})
afterEach(() => {
  Object.assign(mixConfig, { disableMv, disableDw: false })
})

it.each([
  ['官方解说', true],
  ['', false],
])('a badge explains "%s", and keeps the tap from the card below', async (typeDesc, explained) => {
  const card = vi.fn()
  const item = { typeLogo: 'a.png', typeDesc }
  await mount(() => h('div', { onClick: card }, h(IdentityTypesTips, { item })), { global })
    .get('.identity-type')
    .trigger('click')
  expect(useAppStore().identityTip.show).toBe(explained)
  expect(card).not.toHaveBeenCalled()
})

describe('titles', () => {
  const morvaneTitle = { icon: 'a.png', memberLevelId: 'V2' }
  it.each([
    [{ signTitle: '金牌陪练一二三' }, {}, '金牌陪练一二三'],
    [{ signTitle: '金牌陪练一二三四' }, {}, '金牌陪练一二三...'],
    [{ isDwVip: true }, {}, '俱乐部卡'],
    [{ isDwVip: true, morvaneTitle }, { disableMv: true, disableDw: true }, undefined],
    [{}, {}, undefined],
  ])('%o in an edition with %o', (markInfo, edition, text) => {
    Object.assign(mixConfig, edition)
    const marks = mount(GamerIdentityMark, { props: { markInfo }, global }).find('div')
    expect(marks.exists() ? marks.text() : undefined).toBe(text)
  })

  it.each([
    [{}, ['/pagesMvMember/memberIndex?memberLv=V2']],
    [{ dwCard: { cardId: '7' } }, ['/pagesMvMember/memberIndex?memberLv=V2', '/pagesMy/rightsCard/detail?cardId=7']],
    [{ dwCard: { cardId: '7' }, isMvCanClick: false, isDwCanClick: false }, []],
  ])('with %o they open', async (props, pages) => {
    const wrapper = mount(GamerIdentityMark, { props: { markInfo: { morvaneTitle, isDwVip: true }, ...props }, global })
    for (const mark of ['.vk-image', '.identity-club']) {
      await wrapper.get(mark).trigger('click')
      await settled()
    }
    expect(openUrls().slice(1)).toEqual(pages)
  })
})

describe('the member panel', () => {
  const card = { cardId: '7', cardTypeName: '金卡', endDt: '2027-03-01', cardBenefitsNum: 8 }
  const member = { memberLv: 'V2', endDt: '2027-06-30', privilegeNumber: 6 }
  const V2 = 'MorvaneV2有效期至2027-06-30当前等级共6项权益'
  const NONE = 'Morvane权益激活可享受Morvane游戏诸多权益立即激活未激活'
  const GOLD = '金卡有效期至2027-03-018 项专属权益'
  it.each([
    [
      'a member with a card',
      { mvMemberData: member, dwMemberCard: card },
      {},
      [V2, GOLD],
      ['/pagesMvMember/memberIndex?memberLv=V2', '/pagesMy/rightsCard/detail?cardId=7'],
    ],
    [
      'records with gaps',
      {
        mvMemberData: { memberLv: 'V2', endDt: null, privilegeNumber: null },
        dwMemberCard: { ...card, endDt: null, cardBenefitsNum: null },
      },
      {},
      ['MorvaneV2激活可享受Morvane游戏诸多权益立即激活', '金卡专属权益'],
      ['/pagesMvMember/memberIndex?memberLv=V2', '/pagesMy/rightsCard/detail?cardId=7'],
    ],
    ['neither', {}, {}, [NONE], ['/pagesMvMember/bind?tel=13800000000']],
    ['an expired card', { dwMemberCard: { ...card, isExpired: true } }, { disableMv: true }, ['金卡已过期'], []],
    [
      'an edition without both',
      { mvMemberData: member, dwMemberCard: card },
      { disableMv: true, disableDw: true },
      [],
      [],
    ],
  ])('of %s', async (_name, props, edition, texts, pages) => {
    Object.assign(mixConfig, edition)
    const cards = mount(MineMemberView, { props, global }).findAll('button')
    expect(cards.map(one => one.text())).toEqual(texts)
    for (const one of cards) {
      await one.trigger('click')
      await settled()
      await flushPromises()
    }
    expect(openUrls().slice(1)).toEqual(pages)
  })
})
