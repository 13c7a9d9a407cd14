import * as dialogs from '@shell/dialogs'
import { config } from '@/config'

/** An address already, not a key on the image host. */
export const LOCAL = /^(data:|blob:|\/|\.\.\/|http|file:)/

const record = <Options extends object>(
  main: keyof Options,
  given: string | Options | undefined,
  defaults: Options,
): Options =>
  ({ ...defaults, ...(typeof given === 'string' || given === undefined ? { [main]: given ?? '' } : given) }) as Options

/** Short feedback: toasts, the loading indicator, dialogs, the picture preview. */
export const view = {
  /** Resolves when the toast has had its time, so that a caller can wait for it. */
  showToast(given?: string | dialogs.ToastOptions): Promise<void> {
    const options = record('title', given, { title: '', icon: 'none', duration: 1500 })
    view.hideLoading()
    dialogs.showToast(options)
    return new Promise(done => setTimeout(done, options.duration))
  },
  showSuccessToast(given: string | dialogs.ToastOptions) {
    dialogs.showToast(record('title', given, { title: '', icon: 'success' }))
  },
  showFailToast(given: string | dialogs.ToastOptions) {
    dialogs.showToast(record('title', given, { title: '', icon: 'none', duration: 1500, mask: true }))
  },
  showLoading(given?: string | dialogs.LoadingOptions) {
    dialogs.showLoading(record('title', given, { mask: true }))
  },
  hideLoading: dialogs.hideLoading,
  hideToast: dialogs.hideToast,
  showDialog(given: string | dialogs.ModalOptions) {
    dialogs.showModal(record('content', given, { title: '', content: '', showCancel: false }))
  },
  showConfirmDialog(given: string | dialogs.ModalOptions) {
    dialogs.showModal(record('content', given, { title: '', content: '' }))
  },
  previewImage(images: string[] | string | null | undefined, current = 0, large = true) {
    const all = typeof images === 'string' ? images.split(',') : (images ?? [])
    const urls = all.filter(Boolean).map(url => view.getUrl(url, large ? '/imgpreview' : ''))
    // Empty entries are not shown: the first picture moves up with those before it.
    dialogs.previewImage({ urls, current: all.slice(0, current).filter(Boolean).length })
  },
  /** The address to load: a key stands on the image host, anything else is an address already. */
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
