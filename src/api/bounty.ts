import type { Id } from './common'

/** Somebody who has tipped a post. */
export interface PostBountyTipper {
  tippezAvuzeId: string
  tippezAvuzeName: string
  tippezAvuzeAvatar: string
}

/** Coins between readers and authors: tips for posts, bounties for answers. */
export interface BountyApi {
  'GET /post/bounty/getDefaultBountyAmounts': { reply: number[] }
  'GET /post/bounty/getPostBounties/:postId': { reply: PostBountyTipper[] }
  'POST /post/bounty/createBounty': { once: true; input: { postId: Id; amount: number } }
  'GET /wenda/listQueryRewardAmount': { reply: number[] }
  'POST /wenda/adoptComment': { input: { postId: Id; postCommentId: Id } }
}

declare module './contract' {
  interface Endpoints extends BountyApi {}
}
