import { reactive, ref, shallowReactive } from 'vue'

/** Toast, loading, modal and picture preview: above every page, one toast at a time. */
export interface ToastOptions {
  title?: string
  icon?: 'none' | 'success' | 'error'
  duration?: number
  mask?: boolean
  position?: 'top' | 'middle' | 'bottom'
}
export interface LoadingOptions {
  title?: string
  mask?: boolean
}
export interface ModalOptions {
  title?: string
  content?: string
  showCancel?: boolean
  /** A tap beside it cancels it. */
  maskCloses?: boolean
  cancelText?: string
  confirmText?: string
  success?: (result: { confirm: boolean; cancel: boolean }) => void
}
export interface PreviewOptions {
  urls: string[]
  current?: number
}

export const toast = reactive<Required<ToastOptions> & { show: boolean; count: number }>({
  show: false,
  /** Tells a new toast from the one before, which may say the same. */
  count: 0,
  title: '',
  icon: 'none',
  duration: 1500,
  mask: false,
  position: 'middle',
})
export const loading = reactive<Required<LoadingOptions> & { show: boolean }>({ show: false, title: '', mask: false })
/** A queue: only the first modal is shown. */
export const modals = shallowReactive<(ModalOptions & { id: number })[]>([])
export const preview = reactive<Required<PreviewOptions> & { show: boolean }>({ show: false, urls: [], current: 0 })

/** The dialog components are loaded on first use, or once the first page is idle. */
export const dialogsNeeded = ref(false)
export const prepareDialogs = () => {
  dialogsNeeded.value = true
}

let held: LoadingOptions[] = []
let lastModal = 0

export function showToast(options: ToastOptions) {
  prepareDialogs()
  Object.assign(toast, {
    title: '',
    icon: 'none',
    duration: 1500,
    mask: false,
    position: 'middle',
    ...options,
    show: true,
    count: toast.count + 1,
  })
}

export function hideToast() {
  toast.show = false
}

export function showLoading(options: LoadingOptions = {}) {
  prepareDialogs()
  Object.assign(loading, { title: '', mask: false, ...options, show: true })
}

/** Shows a loading indicator that `hideLoading` can't hide. Returns the function that releases it. */
export function holdLoading(options: LoadingOptions): () => void {
  const mine = { ...options }
  held.push(mine)
  showLoading(mine)
  return () => {
    held = held.filter(one => one !== mine)
    hideLoading()
  }
}

export function hideLoading() {
  const below = held.at(-1)
  if (below) showLoading(below)
  else loading.show = false
}

/** A notice that several requests bring is shown once. */
export function showModal(options: ModalOptions) {
  const isSame = (one: ModalOptions) => one.title === options.title && one.content === options.content
  if (!options.success && modals.some(isSame)) return
  prepareDialogs()
  modals.push({ showCancel: true, ...options, id: ++lastModal })
}

export function closeModal(confirm: boolean) {
  const modal = modals.shift()
  modal?.success?.({ confirm, cancel: !confirm })
}

/**
 * Dialogs get a back press before the page: it closes the preview or cancels a modal. A modal that can't be cancelled
 * stays.
 */
export function dialogHandlesBackPress(): boolean {
  if (preview.show) {
    preview.show = false
    return true
  }
  const modal = modals[0]
  if (modal?.showCancel || modal?.maskCloses) closeModal(false)
  return !!modal
}

export function previewImage({ urls, current = 0 }: PreviewOptions) {
  if (!urls.length) return
  prepareDialogs()
  Object.assign(preview, { urls, current, show: true })
}
