import type { ModalOptions } from '@shell/dialogs'
import { restAt } from './doubleTap'
import { view } from './viewUtil'

export type Question = string | Omit<ModalOptions, 'success'>

/** Shows a confirmation dialog. Resolves to false on cancel, on a tap beside it and on a back press. */
export const confirm = (question: Question) =>
  new Promise<boolean>(resolve => {
    const options = typeof question === 'string' ? { content: question } : question
    restAt() // the second half of a double tap would hit the mask
    view.showConfirmDialog({ maskCloses: true, ...options, success: result => resolve(result.confirm) })
  })
