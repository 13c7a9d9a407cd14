import { plugin, type PermissionsPlugin } from '@shell/container'
import { device } from '@shell/device'
import { view } from '@/utils/ui/viewUtil'

export type PermissionKind = 'album' | 'file' | 'camera' | 'albumcamera' | 'notification' | 'record'
type Granted = (note?: 'determined') => void

const OLD_FILES = ['READ_EXTERNAL_STORAGE', 'WRITE_EXTERNAL_STORAGE']
const NEW_FILES = ['READ_MEDIA_IMAGES', 'READ_MEDIA_VIDEO']

/** What each kind asks for, and what it is called: from API level 33 on, and before. */
const android: Record<PermissionKind, [names: string[], called: string, oldNames?: string[], oldCalled?: string]> = {
  album: [NEW_FILES, '读取相册、照片、视频权限', OLD_FILES, '读取照片、视频、文件权限'],
  file: [NEW_FILES, '读取文件权限', OLD_FILES],
  camera: [['CAMERA'], '相机权限'],
  albumcamera: [
    [...NEW_FILES, 'CAMERA'],
    '相机、相册、照片、视频权限',
    [...OLD_FILES, 'CAMERA'],
    '相机、读取照片、视频、文件权限',
  ],
  notification: [['POST_NOTIFICATIONS'], '通知权限'],
  record: [['RECORD_AUDIO'], '录音权限'],
}

const ios: Partial<Record<PermissionKind, [field: string, called: string]>> = {
  album: ['albumAuthorized', '相册权限'],
  file: ['albumAuthorized', '文件权限'],
  camera: ['cameraAuthorized', '相机权限'],
  notification: ['notificationAuthorized', '通知权限'],
  record: ['microphoneAuthorized', '录音权限'],
}

const noAnswer = (error: unknown) => {
  console.warn('permission:', error)
}

/** Refused for good: only the system's settings can change it. */
function offerSettings(permissions: PermissionsPlugin, kind: PermissionKind, called: string, denied?: () => void) {
  view.showConfirmDialog({
    title: '权限提示',
    content: `您已拒绝${called}，部分功能可能无法正常使用。请前往系统设置手动开启权限。`,
    success: ({ confirm }) => {
      if (confirm)
        permissions.openSettings(
          kind === 'notification' && device.platform === 'android' && permissions.apiLevel >= 26
            ? 'notification'
            : 'app',
        )
      else denied?.()
    },
  })
}

async function askAndroid(permissions: PermissionsPlugin, kind: PermissionKind, granted: Granted, denied?: () => void) {
  const [names, called, oldNames = names, oldCalled = called] = android[kind]
  const isNew = permissions.apiLevel >= 33
  const answer = await permissions
    .request((isNew ? names : oldNames).map(name => `android.permission.${name}`))
    .catch(noAnswer)
  if (!answer) return denied?.()
  if (answer.granted.length) return granted()
  if (answer.deniedAlways.length) return offerSettings(permissions, kind, isNew ? called : oldCalled, denied)
  view.showDialog({ title: '授权提示', content: '您拒绝了授权，部分功能可能无法正常使用。', success: () => denied?.() })
}

async function readIos(permissions: PermissionsPlugin, kind: PermissionKind, granted: Granted, denied?: () => void) {
  const entry = ios[kind]
  if (!entry) return granted()
  const [field, called] = entry
  const states = await permissions.authorisations().catch(noAnswer)
  if (!states) return denied?.()
  const state = states[field]
  if (state === 'authorized') granted()
  else if (state === 'denied') offerSettings(permissions, kind, called, denied)
  else if (state === 'not determined') granted('determined')
}

/** Runs `granted` when the phone allows it, else explains and runs `denied`. A browser asks the user itself, when the feature starts. */
export function checkPermission(kind: PermissionKind, granted: Granted, denied?: () => void) {
  if (!(kind in android)) {
    console.error(`unknown permission "${kind}"`)
    return denied?.()
  }
  const permissions = plugin('permissions')
  if (!permissions) return granted()
  void (device.platform === 'ios' ? readIos : askAndroid)(permissions, kind, granted, denied)
}
