import type { LocalFile } from '@shell/files'
import { pickImages, pickVideos, type PickOptions } from '@shell/media'
import { checkPermission } from '@/utils/platform/NativePermissionChecker'
import { extensionOf } from './objectKey'
import { view } from '@/utils/ui/viewUtil'

const kinds = { image: { pick: pickImages, called: '张图片' }, video: { pick: pickVideos, called: '个视频' } }

interface Wanted extends Pick<PickOptions, 'extensions' | 'source'> {
  kind?: keyof typeof kinds
  /** How many there may be, and how many of them there are already. */
  limit: number
  held?: number
  permission?: 'album' | 'camera'
}

const allowed = (permission: Wanted['permission'] = 'album') =>
  new Promise<boolean>(done =>
    checkPermission(
      permission,
      () => done(true),
      () => done(false),
    ),
  )
// At the bottom, as the overlay of the upload may follow at once.
const tell = (title: string, duration = 1500) => void view.showToast({ title, duration, position: 'bottom' })

/** Pictures or videos from the phone. What doesn't fit is refused in words, before anything is sent. */
export async function pickMedia({
  kind = 'image',
  limit,
  held = 0,
  extensions,
  source,
  permission,
}: Wanted): Promise<LocalFile[]> {
  const { pick, called } = kinds[kind]
  const free = limit - held
  const full = `您最多选择 ${limit} ${called}`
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
  if (wrong) tell(`当前选择了${picked.length}个文件 ，${wrong} 个文件格式不正确`, 5000)
  else if (fitting.length > free) tell(full)
  return fitting.slice(0, free)
}
