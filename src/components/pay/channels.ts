/** The ways to pay, by the names that recharges (`platform`) and orders (`payType`) have for them. */
export const channels = [
  { platform: 'WechatPay', payType: 'WX', name: '微信支付', logo: 'wxPay.png' },
  { platform: 'AliPay', payType: 'ZFB', name: '支付宝支付', logo: 'aliPay.png' },
] as const
