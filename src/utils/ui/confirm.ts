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

/** Asks before text that was written is lost: a back press or a tap beside a sheet is easily made by mistake. */
export const confirmLoss = () =>
  confirm({ content: '退出后内容将清空，是否退出？', cancelText: '留下', confirmText: '退出' })
