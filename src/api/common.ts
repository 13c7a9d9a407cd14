/** The envelope of every response. */
export interface ApiResult<Data = unknown> {
  /** "succ", else the kind of failure. */
  code: string
  message?: string
  /** Some replies carry their text here. */
  msg?: string
  data?: Data
  pageNum?: number
  pageSize?: number
  total?: number
  /** On page 1: the snapshot that the later pages are read from. */
  requestTicks?: unknown
}

/**
 * The codes that the app acts on. Of every other refusal it only shows the `message`. A comparison with a code that is
 * missing here fails the type check.
 */
export type ServerCode =
  // Anywhere
  | 'invalidticket' // nobody is logged in: opens the login page. So does the HTTP status 401, without a code
  | 'login.expire' // the answer of "/gamer/reLogin" that ends the stored login, without a word
  | 'unauthorized' // "无操作权限". For a gamer who leaves a service: has left already
  | 'systemOff' // "当前功能暂未开放"
  | 'error' // the server's own fault: is reported to it, and a retry is offered
  | 'error.unknown' // the same
  | 'gamer.realnameAuth.gamerNotRealNameAuthed' // offers the real-name check

  // Records that are gone: says so, and offers no retry. `isNotFound` knows more by their ending
  | 'data_not_found' // of a standard service: its card leaves the list too
  | 'dataNotFound'
  | 'post.getPost.postNotFound'
  | 'topic.getTopicDetail.notFound' // searches for the topic's title

  // Accounts. The first three are shown until they are closed
  | 'passportUtil.checkIsCancellationByTel.accountIsCancellation'
  | 'passportUtil.checkIsCancellationByUnionId.accountIsCancellation'
  | 'telLogin.login.statusIsFrozen'
  | 'realNameAuthService.createGamerRealNameAuth.accountIsCancellation' // the same
  | 'realNameAuthService.createGamerRealNameAuth.authUpperLimit' // wrong: `message` is the number of tries left today
  | 'mv_bind_require' // the member programme's account isn't bound: offers to bind it
  | 'mvOpenIdIsNull' // that programme doesn't know the phone: leaves the page

  // Buying
  | 'vcoin.notEnough' // offers to buy coins
  | 'redPacket.sendVcoinRedPacket.vcoinLess' // opens the recharge page
  | 'coupon.unusable' // reads the coupons again
  | 'consulting_is_freeze' // offers to buy without the consultation, or to consult again
  | 'srv_order.create_order.restrict_time' // `message` is "<text>#<its part to stress>#<seconds to wait>"
  | 'c2c_order.create.qvp_exclusive_ing' // the seller is taken: says so in place of the price
  | 'c2c_order.refused' // reads the price again
  | 'gamer_not_join_discount_activity' // the same
  | 'benefitCardPayService.checkCreateOrder.havePayingOrder' // leads to the order that waits for its payment

  // Orders and their chats
  | 'stdsrv.im.deleted' // the chat is gone: leaves it. `message` is "<text>|<group id>"
  | 'trigger.cancel_order_rule' // asks with the `message`, and sends the request again with `isContinueCancel`
  | 'stdsrv.change_gamer.can_wait_close' // these six say what is offered in place of another gamer, or of an appeal
  | 'stdsrv.change_gamer.limit_exceeded'
  | 'stdsrv.change_gamer.can_cancel'
  | 'stdsrv.change_gamer.kf_called'
  | 'stdsrv.service_appeal.can_cancel'
  | 'stdsrv.service_appeal.call_kf'
  | 'game_account.server_name_is_sensitive_word' // marks the field
  | 'game_account.character_name_is_sensitive_word'
  | 'kf.session.rated' // reads the list again

  // Selling
  | 'esign.need_resign' // offers to sign the new contract
  | 'skillsrv.getSkillsrvDetailForPersonalCenterSkillsrvList.noPro' // leads to the seller's contract
  | 'SkillsrvController.applySkillsrv.notQualified' // the same
  | 'SkillsrvController.applySkillsrv.skillsrvQualsIsFull' // "最多只能申请三个游戏服务"

/** The same for texts that may stand anywhere in a code, as in "redPacket.NOT_GROUP_MEMBER". */
export type ServerCodePart =
  | 'gamerNotRealNameAuthed' // of a red packet or a quest: offers the real-name check
  | 'gamerIsNotRealNameAuthed' // of a purchase: the same
  | 'gamerCash' // the buyer may not trade: leads to customer service
  | 'IND_ALIPAY_FIRST' // as in "BIND_ALIPAY_FIRST", of a red packet: leads to the binding of an Alipay account
  | 'NOT_GROUP_MEMBER' // a red packet is for the members of a group: offers to join
  | 'RECEIVE_ALREADY' // a red packet was opened before: opens its details
  | 'profile_is_missing' // the seller's profile is incomplete: leads there
  | 'gamerNotBindDW' // no account of the partner club is bound: shows no clubs
  | 'memberCardIsNull' // the weekly news are for members: says so
  | 'gameNotFound' // leaves the game's page
  | '.notExist' // of an activity or a tournament: says that there is none

/** What a failed request rejects with: the response body, or a client-side network error. */
export interface ApiError extends Partial<ApiResult> {
  code: string
  httpStatusCode?: number
  error?: unknown
}

/** A server id: compare ids as text. */
export type Id = string | number

/** An amount of coins or yuan, shown as sent. */
export type AmountText = string

/** The input of a paged list. Pages count from 1. */
export interface PageQuery {
  pageNum: number
  pageSize?: number
}
