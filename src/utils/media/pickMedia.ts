import type { LocalFile } from '@shell/files'
import { pickFiles, pickImages, pickVideos, type PickOptions } from '@shell/media'
import { checkPermission } from '@/utils/platform/NativePermissionChecker'
import { extensionOf } from './objectKey'
import { view } from '@/utils/ui/viewUtil'

const kinds = {
  image: { pick: pickImages, unit: '张图片' },
  video: { pick: pickVideos, unit: '个视频' },
  file: { pick: pickFiles, unit: '张图片' },
}
export type MediaKind = keyof typeof kinds
const MAX_FILE_MEGABYTES = 50

interface PickMediaOptions extends Pick<PickOptions, 'extensions' | 'source'> {
  kind?: MediaKind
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

/** Picks images, videos or any files. Those of the wrong type, too large or over the limit are dropped with a toast. */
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
  if (kind !== 'file' && !(await allowed(permission))) {
    void view.showToast('获取权限失败')
    return []
  }
  if (free <= 0) {
    void view.showToast(full)
    return []
  }
  const picked = await pick({ count: free, extensions, source })
  const fitting = picked.filter(({ name, size, type }) => {
    if (extensions) return extensions.includes(extensionOf(name).slice(1).toLowerCase())
    return kind === 'file' ? size <= MAX_FILE_MEGABYTES * 2 ** 20 : type.startsWith(`${kind}/`)
  })
  const wrong = picked.length - fitting.length
  if (wrong && kind === 'file') toast(`文件不能超过${MAX_FILE_MEGABYTES}MB`)
  else if (wrong) toast(`当前选择了${picked.length}个文件 ，${wrong} 个文件格式不正确`, 5000)
  else if (fitting.length > free) toast(full)
  return fitting.slice(0, free)
}
