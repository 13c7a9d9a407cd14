import { confirm } from '@/utils/ui/confirm'

/** Anybody can write a link that brings an account along: what it would change here is asked first. */
export const agreed = (content: string) => confirm({ title: '请确认', content, confirmText: '继续' })
