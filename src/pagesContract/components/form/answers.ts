import type { AuthFormItem } from '@/api/authApply'
import type { PickedFile } from '@/components/cloudFilePicker/pickedFile'
import { splitList } from '@/utils/text'

/** An item's answer while it is edited. Only an "img" item has images, and then no text. */
export interface Answer {
  item: AuthFormItem
  text: string
  images: PickedFile[]
}

const storedImage = (url: string): PickedFile => ({ url, value: url, name: /(?:^|\/)(\d+)\.png$/.exec(url)?.[1] ?? '' })

export const toAnswer = (item: AuthFormItem): Answer =>
  item.type === 'img'
    ? { item, text: '', images: splitList(item.value).map(storedImage) }
    : { item, text: item.value ?? '', images: [] }

export const takesText = ({ type }: AuthFormItem) => type === 'text' || type === 'textarea'

/** An item without an input can't be completed, so it doesn't count. */
export function isComplete({ item, text, images }: Answer) {
  if (item.type === 'img') return images.length > 0 && images.every(({ value, url }) => value && url)
  return !takesText(item) || !!text.trim()
}

export const toSubmitted = ({ item: { name, type }, text, images }: Answer) => ({
  name,
  value: type === 'img' ? images.map(({ url }) => url).join(',') : text,
})
