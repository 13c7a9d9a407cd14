import type { AuthorInfo, PostRecord, WendaStatus } from '../../../src/api/post'
import { toCoins } from '../../market/money'
import { shareStatus } from '../../market/shares'
import type { Gamer, World } from '../../world'
import type { Post } from '../../world/community'
import type { Comment } from '../../world/community/comments'
import { wendaStatus } from '../../world/community/bounties'
import { posterCopy } from '../../world/community/pictures'
import { tagLineOf } from '../../world/games'
import { picture } from '../../world/random'
import { dayAndTime, howLongAgo } from './format'

const SUMMARY = 140
const statusTexts: Record<WendaStatus, string> = { pending: '待解决', resolved: '已解决', expired: '已过期' }

export const hasMedia = ({ postImgs, mediaInfo }: Post) => postImgs.length > 0 || !!mediaInfo

export function authorOf({ gamers, community }: World, gamerId: string, me?: Gamer): AuthorInfo {
  const author = gamers.get(gamerId)
  if (!author) return { gamerId, gamerName: '账号已注销', gamerAvatar: '' }
  return {
    gamerId,
    gamerName: author.nickName,
    gamerAvatar: author.avatar,
    isOfficial: author.isOfficial,
    isFollow: !!me && community.follows.has(me.gamerId, gamerId),
    gamerIdentity: author.identity,
    dwClubName: author.dwClubName,
    identityTypes:
      author.identity === 'STAR' ? [{ typeLogo: picture('icon', 90, 64, 64), typeDesc: '社区认证的攻略作者' }] : [],
  }
}

/** Without those of gamers whom the viewer has blocked. */
export function visibleTo({ community }: World, me: Gamer | undefined, comments: Comment[]): Comment[] {
  const blocked = community.blocks.of(me?.gamerId ?? '')
  return comments.filter(({ gamerId }) => !blocked.has(gamerId))
}

/** A post as seen by `me`. */
export function rowOf(world: World, post: Post, me?: Gamer): PostRecord {
  const { postId, guide, question, redPacket, mediaInfo, postImgs } = post
  const now = world.clock.now()
  const game = world.games.get(post.gameId ?? '')
  const letters = Array.from(guide?.summary ?? post.content)
  const likes = world.community.likes.of(postId)
  return {
    postId,
    dataType: post.dataType,
    title: post.title,
    summary: letters.slice(0, SUMMARY).join(''),
    showApostrophe: letters.length > SUMMARY,
    topicList: post.topicList,
    isRecommend: !!post.isRecommend,
    isFeatured: !!post.isFeatured,
    postImgs,
    coverImg: mediaInfo ? (posterCopy(mediaInfo.posterUrl) ?? mediaInfo.posterUrl) : postImgs[0],
    isVideo: !!mediaInfo,
    mediaInfo,
    createDtStr: howLongAgo(post.createdAt, now),
    ipAddr: world.gamers.get(post.gamerId)?.ipAddr,
    phoneModel: post.phoneModel,
    isCurrentUser: post.gamerId === me?.gamerId,
    authorInfo: authorOf(world, post.gamerId, me),
    gameInfo: game && { gameId: game.gameId, name: game.name, logo: game.logo, tag: tagLineOf(game) },
    isAcceptBounty: !!post.isAcceptBounty,
    commentNum: world.community.blocks.of(me?.gamerId ?? '').size
      ? visibleTo(world, me, world.comments.of(post)).length
      : post.commentNum,
    isThumbsUp: !!me && likes.has(me.gamerId),
    thumbsUpNum: post.earlierLikes + likes.size,
    ...(guide && { strategyTypeName: guide.type.name, publisher: guide.publisher, pvNum: guide.pvNum }),
    ...(question && {
      wendaStatus: wendaStatus(question, now),
      wendaStatusStr: statusTexts[wendaStatus(question, now)],
      wendaAdoptComment: question.adopted && {
        gamerName: world.gamers.get(question.adopted.gamerId)?.nickName ?? '',
        content: question.adopted.content,
      },
      wendaDeadlineDtStr: dayAndTime(question.deadline),
      rewardAmount: toCoins(question.bounty.amount),
    }),
    ...(redPacket && {
      extType: 'RP',
      extInfos: {
        RP: {
          ...redPacket.setting,
          redPacketId: redPacket.redPacketId,
          status: shareStatus(redPacket, now, me?.gamerId),
        },
      },
    }),
  }
}

/** A post with its full text. `host` is the request's origin, where seeded video links are served. */
export function detailOf(world: World, post: Post, me?: Gamer, host = ''): PostRecord {
  const { content, mediaInfo } = post
  const isOurPlayer = mediaInfo?.source === 'bilibili' && mediaInfo.videoUrl?.startsWith('/')
  return {
    ...rowOf(world, post, me),
    content,
    ...(isOurPlayer && { mediaInfo: { ...mediaInfo, videoUrl: host + mediaInfo.videoUrl } }),
  }
}
