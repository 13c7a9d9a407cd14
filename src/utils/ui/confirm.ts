import type { ModalOptions } from '@shell/dialogs'
import { view } from './viewUtil'

export type Question = string | Omit<ModalOptions, 'success'>

/** Shows a confirmation dialog. Resolves to false on cancel and on a back press. */
export const confirm = (question: Question) =>
  new Promise<boolean>(resolve => {
    const options = typeof question === 'string' ? { content: question } : question
    view.showConfirmDialog({ ...options, success: result => resolve(result.confirm) })
  })
