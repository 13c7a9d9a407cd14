import type { QuestItemType } from '@/api/quest'

interface Limits {
  type: QuestItemType
  minNum?: number
  maxNum?: number
}

interface FileKind {
  name: string
  unit: string
  media: 'image' | 'video' | 'file'
  /** On the button that adds one. */
  picture: string
}
const fileKinds = new Map<string, FileKind>([
  ['IMG', { name: '图片', unit: '张', media: 'image', picture: 'upImage.png' }],
  ['VIDEO', { name: '视频', unit: '个', media: 'video', picture: 'upVideo.png' }],
  ['FILE', { name: '文件', unit: '个', media: 'file', picture: 'upFile.png' }],
])

/** How an item of this type is answered with files, if it is. */
export const fileKindOf = ({ type }: Pick<Limits, 'type'>) => fileKinds.get(type)

/** What an answer has to be, in one line. */
export function limitsText({ type, minNum = 0, maxNum = 0 }: Limits): string {
  const kind = fileKinds.get(type)
  if (kind) return `需上传${minNum}至${maxNum}${kind.unit}${kind.name}`
  if (type === 'TXT') return `需填写${minNum}至${maxNum}个字的说明`
  if (type === 'RADIO') return '单选题，请选出一个答案'
  return type === 'MUCH' ? '多选题，可选出多个答案' : ''
}
