/** Names of shared storage keys. */
export const storeKeys = {
  LOGIN_REDIRECT: 'loginRedirectUrl',
  BIND_REDIRECT: 'bindRedirectUrl',
  RECHARGE_REDIRECT: 'rechargeRedirectUrl',
  PREVIEW_CARD: 'previewCard',
  SUBSCRIBEPOP: 'subscribePop',
  NOTIFYREADDT: 'notifyReadDt',
  NOTICEREADDT: 'noticeReadDt',
  VISITENOTIFYREADDT: 'visitNotifyReadDt',
  USER_TOKEN: 'USER_TOKEN',
  USER_INFO: 'USER_INFO',
  LOGIN_TYPE: 'LOGIN_TYPE',
  WXOPENID: 'WX_OPENID',
} as const

export const constants = {
  event: { REFRESH_PAGE: 'REFRESH_PAGE' },
  loginUrl: '/pagesPassport/index',
  pageParamName: 'pageNum',
  storeKeys,
} as const
