import { view } from '@/utils/ui/viewUtil'
import { cutText } from '@/utils/text'

const SHORT_SIGNATURE = 20

/** 12500 gives "1.3万". */
export function formatCount(count?: number | null): string {
  if (!count) return '0'
  return count > 10_000 ? `${(Math.round(count / 1000) / 10).toFixed(1)}万` : String(count)
}

export const shortSignature = (signature?: string) =>
  view.removeEmptyCharacters(cutText(signature ?? '', SHORT_SIGNATURE, '....')) || '这个人很懒～什么也没有'
