import * as dialogs from '@shell/dialogs'
import { config } from '@/config'

const LOCAL = /^(data:|blob:|\/|\.\.\/|http|file:)/

const record = <Options extends object>(main: keyof Options, given: string | Options | undefined, defaults: Options): Options =>
  ({ ...defaults, ...(typeof given === 'string' || given === undefined ? { [main]: given ?? '' } : given) } as Options)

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
  previewImage(images: string[] | string, current = 0, large = true) {
    const urls = (typeof images === 'string' ? images.split(',') : images).filter(Boolean)
    dialogs.previewImage({ urls: urls.map(url => view.getUrl(url, large ? '/imgpreview' : '')), current })
  },
  /** The address to load: a key stands on the image host, anything else is an address already. */
  getUrl(path: string | null | undefined, suffix = ''): string {
    if (!path) return ''
    return LOCAL.test(path) ? path : config.imgUrl + path + suffix
  },
  removeEmptyCharacters: (text = '') => text.trimStart().replace(/[\r\n]+/g, '\n').replace(/[ \t]+/g, ' '),
}
