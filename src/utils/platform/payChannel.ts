import { plugin } from '@shell/container'
import type { PayParams, PayPlatform } from '@/api/recharge'
import { http } from '@/utils/network/http'
import { payUtil } from './payUtil'

const WECHAT_NOT_INSTALLED = -8

/** Asks WeChat for the one-time code that the server needs before it signs a payment. */
export async function authorizeWechat(): Promise<{ code: string } | 'missing' | 'failed'> {
  const wechat = plugin('wechat')
  if (!wechat) return 'missing'
  return wechat
    .login()
    .catch((error: unknown) => (http.isObject(error) && error.code === WECHAT_NOT_INSTALLED ? 'missing' : 'failed'))
}

/**
 * Pays in the channel's own app; cancelling counts as "failed". "paid" is only the channel's word, which the caller
 * confirms with the server.
 */
export const payThrough = (platform: PayPlatform, params: PayParams = {}) =>
  new Promise<'paid' | 'failed'>(resolve => {
    const paid = () => resolve('paid')
    const failed = () => resolve('failed')
    if (platform === 'WechatPay') payUtil.wxPay({ unifiedOrderResult: params }, paid, failed)
    else if (params.appPayString) payUtil.aliPay(params.appPayString, paid, failed)
    else failed()
  })
