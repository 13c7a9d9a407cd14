import { plugin } from '@shell/container'
import { config } from '@/config'
import { addImgPrefix, imageSuffixAvatar, mCosImg, type ShareData } from '@/mixins/basics'
import { view } from '@/utils/ui/viewUtil'

const WEB_PAGE = 0

/** Our own pages are shared as pages of the mobile web site. */
export const sharedLink = (href: string) => (href.includes('http') ? href : config.h5url + href)

export const sharedImage = (imageUrl: string) =>
  imageUrl ? addImgPrefix(imageUrl, imageSuffixAvatar) : mCosImg('share_logo.png', true)

/** Hands a card to WeChat: for one chat ("WXSceneSession") or the moments ("WXSceneTimeline"). */
export function shareToWeChat(scene: 'WXSceneSession' | 'WXSceneTimeline', data: ShareData) {
  const wechat = plugin('wechat')
  if (!wechat) return void view.showToast('请安装微信')
  wechat
    .share({
      provider: 'weixin',
      scene,
      type: WEB_PAGE,
      ...data,
      imageUrl: sharedImage(data.imageUrl),
      href: sharedLink(data.href),
    })
    .then(
      result => console.log('share:', result),
      (error: unknown) => console.warn('share:', error),
    )
}
