import { ref, watch, type Ref } from 'vue'
import { holdLoading } from '@shell/dialogs'
import { createTempFile, removeTempFile, saveFile } from '@shell/files'
import { usePage } from '@shell/pages'
import type { ClubDeclarationCard } from '@/api/club'
import { useAction } from '@/composables/useAction'
import { checkPermission } from '@/utils/platform/NativePermissionChecker'
import { view } from '@/utils/ui/viewUtil'
import { drawPoster } from './drawPoster'
import { loadPosterPictures } from './posterPictures'

/** Keeps a club's poster on the canvas, and saves it. */
export function useClubPoster(
  canvas: Readonly<Ref<HTMLCanvasElement | null>>,
  card: () => ClubDeclarationCard | undefined,
) {
  const page = usePage()
  /** The canvas shows this card. */
  const isPainted = ref(false)

  watch([canvas, card], async ([target, shown], _, onCleanup) => {
    if (!target || !shown) return
    isPainted.value = false
    let isCurrent = true
    const hideLoading = holdLoading({ page, title: '图片生成中~' })
    onCleanup(() => {
      isCurrent = false
      hideLoading()
    })
    const pictures = await loadPosterPictures(shown)
    if (!isCurrent) return
    hideLoading()
    try {
      drawPoster(target, shown, pictures)
      isPainted.value = true
    } catch (error) {
      console.warn('poster:', error)
    }
    if (!isPainted.value || (shown.clubAvatar && !pictures.club)) void view.showToast('图片生成失败')
  })

  async function save() {
    const name = `${card()?.clubName}.png`
    const blob = await new Promise<Blob | null>(resolve => canvas.value!.toBlob(resolve, 'image/png'))
    if (!blob) throw new Error('the poster could not be exported')
    const { path } = createTempFile(blob, name)
    await saveFile(path, name).finally(() => removeTempFile(path))
  }

  const saving = useAction()
  const downImgFun = () =>
    checkPermission('album', () => {
      // The toast is awaited, so that a double tap saves one picture.
      void saving.run(save, () => view.showToast('图片保存成功'), {
        loading: '图片生成中',
        failed: () => void view.showToast('保存失败'),
      })
    })

  return { isPainted, downImgFun }
}
