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
  cancelText?: string
  confirmText?: string
  success?: (answer: { confirm: boolean; cancel: boolean }) => void
}
export interface PreviewOptions {
  urls: string[]
  current?: number
}

export const toast = reactive<Required<ToastOptions> & { show: boolean }>({
  show: false,
  title: '',
  icon: 'none',
  duration: 1500,
  mask: false,
  position: 'middle',
})
export const loading = reactive<Required<LoadingOptions> & { show: boolean }>({ show: false, title: '', mask: false })
/** Modals wait for each other: the first in the list is on the screen. */
export const modals = shallowReactive<(ModalOptions & { id: number })[]>([])
export const preview = reactive<Required<PreviewOptions> & { show: boolean }>({ show: false, urls: [], current: 0 })

/** The drawing of all this is loaded when it is first needed, or when the first page is quiet. */
export const dialogsAsked = ref(false)
export const prepareDialogs = () => {
  dialogsAsked.value = true
}

let held: LoadingOptions[] = []
let toastTimer: ReturnType<typeof setTimeout> | undefined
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
  })
  clearTimeout(toastTimer)
  toastTimer = setTimeout(hideToast, toast.duration)
}

export function hideToast() {
  clearTimeout(toastTimer)
  toast.show = false
}

export function showLoading(options: LoadingOptions = {}) {
  prepareDialogs()
  Object.assign(loading, { title: '', mask: false, ...options, show: true })
}

/** An indicator that stays until the answered function is called, whoever else hides the one of his own. */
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

export function showModal(options: ModalOptions) {
  prepareDialogs()
  modals.push({ showCancel: true, ...options, id: ++lastModal })
}

export function answerModal(confirm: boolean) {
  const modal = modals.shift()
  modal?.success?.({ confirm, cancel: !confirm })
}

/** What stands above every page has a back press first: it closes the preview; a question is answered with no, one without a choice stays. */
export function dialogKeepsBackPress(): boolean {
  if (preview.show) {
    preview.show = false
    return true
  }
  const modal = modals[0]
  if (modal?.showCancel) answerModal(false)
  return !!modal
}

export function previewImage({ urls, current = 0 }: PreviewOptions) {
  if (!urls.length) return
  prepareDialogs()
  Object.assign(preview, { urls, current, show: true })
}
