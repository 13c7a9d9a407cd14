import type { PostRecord, RecommendedGamer } from '../../../src/api/post'
import type { Gamer, World } from '../../world'
import type { Post } from '../../world/community'
import { ads } from '../../world/community/banners'
import { rowOf } from './rows'

/** A row inserted between a feed's posts. */
type ExtraRow = PostRecord & ({ dataType: 'ad' } | { dataType: 'recommendGamerList' })
type Row = Post | ExtraRow

const adRows: ExtraRow[] = ads.map(adInfo => ({ postId: `ad-${adInfo.adId}`, dataType: 'ad', adInfo }))
const peopleToFollow: ExtraRow = { postId: 'people-to-follow', dataType: 'recommendGamerList' }

const FIRST_AD = 5
const BETWEEN_ADS = 14

export function withExtraRows(scene: string, posts: Post[]): Row[] {
  const rows: Row[] = [...posts]
  if (scene === 'homeFollow') rows.splice(3, 0, peopleToFollow)
  if (/^home(Featured|Follow|City)?V2$/.test(scene)) {
    adRows.forEach((ad, i) => {
      const at = FIRST_AD + i * BETWEEN_ADS
      if (at < rows.length) rows.splice(at, 0, ad)
    })
  }
  return rows
}

/** Contracted and official gamers whom the caller doesn't follow yet. */
function suggestedGamers(
  { gamers, community: { follows, blocks } }: World,
  { gamerId: me = '' }: Partial<Gamer> = {},
): RecommendedGamer[] {
  const known = new Set([me, ...follows.of(me), ...blocks.of(me)])
  return [...gamers.values()]
    .filter(({ gamerId, identity, isOfficial }) => !known.has(gamerId) && (identity || isOfficial))
    .slice(0, 8)
    .map(({ gamerId, avatar, nickName, isOfficial }) => ({
      gamerId,
      gamerAvatar: avatar,
      gamerName: nickName,
      isOfficial,
      isFollow: false,
    }))
}

export function toFeedRow(world: World, row: Row, me?: Gamer): PostRecord {
  // An advert's `postId` only serves the paging here: the server sends none.
  if (row.dataType === 'ad') return { dataType: 'ad', adInfo: row.adInfo } as PostRecord
  if (row.dataType === 'recommendGamerList') return { ...row, recommendGamerList: suggestedGamers(world, me) }
  return rowOf(world, row, me)
}
