import { confirm } from '@/utils/ui/confirm'

/** Anybody can craft a link that carries an account, so confirm what it would change. */
export const confirmAccountChange = (content: string) => confirm({ title: '请确认', content, confirmText: '继续' })
