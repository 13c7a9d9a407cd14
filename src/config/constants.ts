/** Names of shared storage keys. */
export const storeKeys = {
  LOGIN_REDIRECT: 'loginRedirectUrl',
  BIND_REDIRECT: 'bindRedirectUrl',
  RECHARGE_REDIRECT: 'rechargeRedirectUrl',
  /** The game last chosen in a service filter. */
  FILTER_GAME: 'filter_choosed_gameId',
  PREVIEW_CARD: 'previewCard',
  SUBSCRIBEPOP: 'subscribePop',
  NOTIFYREADDT: 'notifyReadDt',
  NOTICEREADDT: 'noticeReadDt',
  VISITENOTIFYREADDT: 'visitNotifyReadDt',
  USER_TOKEN: 'USER_TOKEN',
  USER_INFO: 'USER_INFO',
  LOGIN_TYPE: 'LOGIN_TYPE',
  WXOPENID: 'WX_OPENID',
  /** A standard service that the server reported as gone; the service tab drops its card. */
  STDSRV_NOT_FOUND: 'stdsrv_not_found_product_id',
} as const

export const tabUrls = {
  home: '/pages/post/post',
  game: '/pages/index/index',
  message: '/pages/message/message',
  mine: '/pages/mine/mine',
} as const

export const constants = {
  event: { REFRESH_PAGE: 'REFRESH_PAGE' },
  loginUrl: '/pagesPassport/index',
  chatUrl: '/pagesIm/TUIKit/components/TUIChat/index',
  pageParamName: 'pageNum',
  storeKeys,
} as const
