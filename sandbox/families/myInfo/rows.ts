/*
 * Assembles the profile that a gamer's own page shows. toBaseInfo starts from the gamer's fields
 * and spreads in the parts worked out elsewhere: professional identity, order status, titles, age
 * and star sign. Those parts are computed from the world on each call, so a changed order, level
 * or clock shows in the next reply.
 */
import type { GamerMarkInfo } from '../../../src/api/member'
import type { GamerBaseInfo } from '../../../src/api/myInfo'
import { isOpen } from '../../market/c2c/order'
import type { Seller } from '../../market/catalogue'
import type { Gamer, World } from '../../world'
import { proIdentityOf } from '../../world/proIdentity'
import { tagGroups } from '../../world/tags'
import { memberLevelOf } from '../members/members'
import { clubCardsOf } from '../clubCard'
import { describeBirthday } from './birthday'

/**
 * Flattened once, so that a tag can be found by its id whatever its group.
 */
const tags = tagGroups.flatMap(({ gamerTags }) => gamerTags)

/** The titles on a profile's head. */
function marksOf(world: World, gamerId: string): GamerMarkInfo {
  // Undefined for an unbound account, which then has no morvaneTitle. An expired club card does
  // not count for isDwVip.
  const memberLevelId = memberLevelOf(world, gamerId)
  return {
    signTitle: world.catalogue.sellers.get(gamerId)?.signTitle,
    morvaneTitle: memberLevelId && { icon: `static/img/member/${memberLevelId}.png`, memberLevelId },
    isDwVip: clubCardsOf(world, gamerId).some(card => !card.isExpired),
  }
}

function acceptStatusOf(world: World, { gamerId, isC2cOpen, isDispatchOpen }: Seller) {
  // Adds the orders in progress from both markets: 1 accepted and 2 open ones make 3. Any such
  // order outweighs the two switches below, of which one being on is enough for ACCEPTING.
  const serving = world.stdsrv.countInProgress(gamerId).accepted + world.c2c.of(gamerId, 'seller').filter(isOpen).length
  if (serving) return { acceptStatus: 'IN_PROGRESS', acceptStatusDesc: `您有${serving}个订单正在进行中` }
  return isC2cOpen || isDispatchOpen
    ? { acceptStatus: 'ACCEPTING', acceptStatusDesc: '接单中，新订单正在路上' }
    : { acceptStatus: 'CLOSED', acceptStatusDesc: '休息中，开启接单赚取收益' }
}

export function toBaseInfo(world: World, gamer: Gamer): GamerBaseInfo {
  const { gamerId, sex, birthday, tagIds = [] } = gamer
  // A gamer who is not a seller gets no order status at all, since spreading undefined adds no
  // fields.
  const seller = world.catalogue.sellers.get(gamerId)
  const game = world.games.get(gamer.likeGameId ?? '')
  return {
    gamerId,
    gamerCode: gamerId,
    nickName: gamer.nickName,
    avatar: gamer.avatar,
    isOfficial: gamer.isOfficial,
    ...proIdentityOf(world, gamer),
    ...(seller && acceptStatusOf(world, seller)),
    ...marksOf(world, gamerId),
    sex: sex && { M: '男', F: '女' }[sex],
    birthday,
    ...(birthday && describeBirthday(birthday, world.clock.now())),
    province: gamer.province,
    city: gamer.city,
    gamerTagList: tagIds.flatMap(id => tags.filter(({ gamerTagId }) => gamerTagId === id)),
    likeGamesList: game ? [{ gameId: game.gameId, name: game.name, logo: game.logo }] : [],
    signature: gamer.signature,
    voiceFile: gamer.voiceFile,
    voiceDuration: gamer.voiceDuration,
    coverImg: gamer.coverImg,
    backgroundImgs: gamer.backgroundImgs,
    skillImgs: gamer.skillImgs,
  }
}
