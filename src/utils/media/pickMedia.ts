import type { LocalFile } from '@shell/files'
import { pickImages, pickVideos, type PickOptions } from '@shell/media'
import { checkPermission } from '@/utils/platform/NativePermissionChecker'
import { extensionOf } from './objectKey'
import { view } from '@/utils/ui/viewUtil'

const kinds = { image: { pick: pickImages, unit: '张图片' }, video: { pick: pickVideos, unit: '个视频' } }

interface PickMediaOptions extends Pick<PickOptions, 'extensions' | 'source'> {
  kind?: keyof typeof kinds
  /** The maximum number of files, and how many are already selected. */
  limit: number
  held?: number
  permission?: 'album' | 'camera'
}

const allowed = (permission: PickMediaOptions['permission'] = 'album') =>
  new Promise<boolean>(done =>
    checkPermission(
      permission,
      () => done(true),
      () => done(false),
    ),
  )
// At the bottom, so that it doesn't cover the upload's loading overlay.
const toast = (title: string, duration = 1500) => void view.showToast({ title, duration, position: 'bottom' })

/** Picks images or videos. Files of the wrong type or over the limit are dropped with a toast. */
export async function pickMedia({
  kind = 'image',
  limit,
  held = 0,
  extensions,
  source,
  permission,
}: PickMediaOptions): Promise<LocalFile[]> {
  const { pick, unit } = kinds[kind]
  const free = limit - held
  const full = `您最多选择 ${limit} ${unit}`
  if (!(await allowed(permission))) {
    void view.showToast('获取权限失败')
    return []
  }
  if (free <= 0) {
    void view.showToast(full)
    return []
  }
  const picked = await pick({ count: free, extensions, source })
  const fitting = picked.filter(({ name, type }) =>
    extensions ? extensions.includes(extensionOf(name).slice(1).toLowerCase()) : type.startsWith(`${kind}/`),
  )
  const wrong = picked.length - fitting.length
  if (wrong) toast(`当前选择了${picked.length}个文件 ，${wrong} 个文件格式不正确`, 5000)
  else if (fitting.length > free) toast(full)
  return fitting.slice(0, free)
}
