/** Names of shared storage keys. */
export const storeKeys = {
  LOGIN_REDIRECT: 'loginRedirectUrl',
  BIND_REDIRECT: 'bindRedirectUrl',
  RECHARGE_REDIRECT: 'rechargeRedirectUrl',
  /** The game last chosen in a service filter. */
  FILTER_GAME: 'filter_choosed_gameId',
  USER_TOKEN: 'USER_TOKEN',
  USER_INFO: 'USER_INFO',
  LOGIN_TYPE: 'LOGIN_TYPE',
  /** A standard service that the server reported as gone; the service tab drops its card. */
  STDSRV_NOT_FOUND: 'stdsrv_not_found_product_id',

  // Reserved names that no code uses.
  PREVIEW_CARD: 'previewCard',
  SUBSCRIBEPOP: 'subscribePop',
  NOTIFYREADDT: 'notifyReadDt',
  NOTICEREADDT: 'noticeReadDt',
  VISITENOTIFYREADDT: 'visitNotifyReadDt',
  WXOPENID: 'WX_OPENID',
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
