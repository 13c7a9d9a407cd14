import * as dialogs from '@shell/dialogs'
import { config } from '@/config'

/** Matches a URL, as opposed to a key on the image host. */
export const LOCAL = /^(data:|blob:|\/|\.\.\/|http|file:)/

const toOptions = <Options extends object>(
  main: keyof Options,
  input: string | Options | undefined,
  defaults: Options,
): Options =>
  ({ ...defaults, ...(typeof input === 'string' || input === undefined ? { [main]: input ?? '' } : input) }) as Options

/** Short feedback: toasts, the loading indicator, dialogs, the picture preview. */
export const view = {
  /** Resolves after the toast's duration. */
  showToast(input?: string | dialogs.ToastOptions): Promise<void> {
    const options = toOptions('title', input, { title: '', icon: 'none', duration: 1500 })
    view.hideLoading()
    dialogs.showToast(options)
    return new Promise(done => setTimeout(done, options.duration))
  },
  showSuccessToast(input: string | dialogs.ToastOptions) {
    dialogs.showToast(toOptions('title', input, { title: '', icon: 'success' }))
  },
  showFailToast(input: string | dialogs.ToastOptions) {
    dialogs.showToast(toOptions('title', input, { title: '', icon: 'none', duration: 1500, mask: true }))
  },
  showLoading(input?: string | dialogs.LoadingOptions) {
    dialogs.showLoading(toOptions('title', input, { mask: true }))
  },
  hideLoading: dialogs.hideLoading,
  hideToast: dialogs.hideToast,
  showDialog(input: string | dialogs.ModalOptions) {
    dialogs.showModal(toOptions('content', input, { title: '', content: '', showCancel: false }))
  },
  showConfirmDialog(input: string | dialogs.ModalOptions) {
    dialogs.showModal(toOptions('content', input, { title: '', content: '' }))
  },
  previewImage(images: string[] | string | null | undefined, current = 0, large = true) {
    const all = typeof images === 'string' ? images.split(',') : (images ?? [])
    const urls = all.filter(Boolean).map(url => view.getUrl(url, large ? '/imgpreview' : ''))
    // Empty entries are dropped, which shifts the index.
    dialogs.previewImage({ urls, current: all.slice(0, current).filter(Boolean).length })
  },
  /** Resolves a key against the image host; a URL is returned unchanged. */
  getUrl(path: string | null | undefined, suffix = ''): string {
    if (!path) return ''
    return LOCAL.test(path) ? path : config.imgUrl + path + suffix
  },
  removeEmptyCharacters: (text = '') =>
    text
      .trimStart()
      .replace(/[\r\n]+/g, '\n')
      .replace(/[ \t]+/g, ' '),
}
