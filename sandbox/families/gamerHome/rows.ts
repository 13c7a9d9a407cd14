/*
 * Builds the home page answer for one gamer out of the base info, the follow relations and the
 * titles. The caller matters only for isFollow, which is false when nobody is logged in.
 */
import type { GamerHomeInfo } from '../../../src/api/gamerHome'
import type { Gamer, World } from '../../world'
import { toBaseInfo } from '../myInfo/rows'

/** The public part of a profile, as seen by `me`. */
export function toHomeInfo(world: World, gamer: Gamer, me?: Gamer): GamerHomeInfo {
  const { gamerId, nickName, avatar, isOfficial, city, signature } = gamer
  const { gamerCode, sex, birthMsg, starSign, gamerTagList, signTitle, morvaneTitle, isDwVip } = toBaseInfo(
    world,
    gamer,
  )
  const { follows } = world.community
  const title = world.titles.worn.get(gamerId)
  // Only the part of ipAddr before the first space is given out. titleNum counts distinct titles,
  // so two awards for different levels of the same title count as one.
  return {
    gamerId,
    gamerCode,
    nickName,
    avatar,
    isOfficial,
    sex,
    birthMsg,
    starSign,
    city,
    ipAddress: gamer.ipAddr.split(' ')[0],
    signature,
    gamerTags: gamerTagList,
    gamerIdentity: gamer.identity,
    signTitle,
    morvaneTitle,
    isDwVip,
    showTitle: title && { logo: title.level.logo },
    titleNum: new Set(world.titles.awardsOf(gamerId).map(({ titleId }) => titleId)).size,
    followCount: follows.of(gamerId).size,
    fansCount: world.gamerHomes.fansOf(gamerId),
    isFollow: !!me && follows.has(me.gamerId, gamerId),
  }
}
