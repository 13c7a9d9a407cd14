import { view } from '@/utils/ui/viewUtil'

/** Anybody can write a link that brings an account along: what it would change here is asked first. */
export const agreed = (content: string) =>
  new Promise<boolean>(done => {
    view.showConfirmDialog({ title: '请确认', content, confirmText: '继续', success: ({ confirm }) => done(confirm) })
  })
