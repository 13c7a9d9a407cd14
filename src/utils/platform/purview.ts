import { plugin } from '@shell/container'
import { device } from '@shell/device'
import { showOverlay } from '@shell/overlays'
import PermissionBanner from '@/components/overlays/PermissionBanner.vue'

/** Explains each permission while the system prompts for it. */
const texts: Record<string, [title: string, body: string]> = {
  READ_EXTERNAL_STORAGE: [
    '读取文件权限',
    '我们请求访问您的文件，以便能够读取和上传您已保存的照片和视频。这将帮助您更方便地分享您感兴趣的内容，或修改您的个人资料。',
  ],
  READ_MEDIA_IMAGES: [
    '读取相册,照片权限',
    '我们请求访问您的相册，以便能够读取和上传您已保存的照片和视频。这将帮助您更方便地分享您感兴趣的内容，或修改您的个人资料。',
  ],
  CAMERA: [
    '读取相机权限',
    '我们需要访问您的相机，以便您能够拍摄照片或视频。此功能将用于上传您的媒体内容，以提升您的使用体验。',
  ],
  READ_CONTACTS: [
    '读取通讯录权限',
    '我们需要访问您的通讯录，以方便您快速添加好友或联系其他用户。此功能将帮助您管理社交网络，提高与他人互动的便捷性',
  ],
  INSTALL_PACKAGES: ['读取下载权限', '下载权限不会获取任何信息，只用于app版本更新使用'],
  REQUEST_INSTALL_PACKAGES: ['读取APK安装权限', '安装权限不会获取任何信息，只用于app版本更新使用'],
  RECORD_AUDIO: [
    '读取录音权限',
    '我们请求访问您的麦克风，以便您可以使用语音输入功能或进行语音留言。这将帮助我们提供更流畅的沟通方式，提升用户体验。',
  ],
  ACCESS_COARSE_LOCATION: [
    '读取位置权限',
    '我们需要获取您的位置信息，以便提供基于位置的服务。此功能将帮助您更好地利用应用，获取更精准的信息和服务。',
  ],
  POST_NOTIFICATIONS: [
    '读取通知权限',
    '我们需要获取您的通知权限，以便及时向您发送重要消息、活动提醒和应用更新。及时获取最新关键信息，增强您的应用体验。',
  ],
}

let close: (() => void) | undefined

export function initFn() {
  if (device.platform === 'ios') return
  plugin('permissions')?.onRequest((phase, names) => {
    close?.()
    close = undefined
    const found = names.map(name => texts[name.replace('android.permission.', '')]).filter(text => !!text)
    if (phase === 'end' || !found.length) return
    close = showOverlay(PermissionBanner, {
      title: `正在${found.map(([title]) => title).join()}`,
      body: found.map(([, body]) => body).join(),
      count: found.length,
    })
  })
}
