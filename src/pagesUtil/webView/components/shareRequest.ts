import { saveFile } from '@shell/files'
import { sharedLink, shareToWeChat } from '@/components/vkShare/shareCard'
import { addImgPrefix, type ShareData } from '@/mixins/basics'
import { tool } from '@/utils/tool'
import { view } from '@/utils/ui/viewUtil'

/** What an activity page wants shared, as JSON text in its message. */
interface WebShareRequest {
  type: 'WXSceneSession' | 'WXSceneTimeline' | 'copyUrl' | 'saveImage'
  data: ShareData
}

async function saveImage({ imageUrl }: ShareData) {
  if (!imageUrl) return
  const saved = saveFile(addImgPrefix(imageUrl), 'Veltorix.png')
  view.showToast(
    await saved.then(
      () => '已保存到系统相册',
      () => '保存失败',
    ),
  )
}

export async function shareFromWeb(request: string) {
  const { type, data } = JSON.parse(request) as WebShareRequest
  if (type === 'WXSceneSession' || type === 'WXSceneTimeline') shareToWeChat(type, data)
  if (type === 'copyUrl') await tool.copyText(sharedLink(data.href))
  if (type === 'saveImage') await saveImage(data)
}
