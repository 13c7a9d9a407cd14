import type { PostRecord, PostRedPacketInfo } from '@/api/post'
import type { ShareData } from '@/mixins/basics'
import { link } from '@/utils/navigation/link'
import { view } from '@/utils/ui/viewUtil'

export const typeLabels: Partial<Record<PostRecord['dataType'], string>> = {
  post: '发布动态',
  wenda: '发布问答',
  game_comment: '发布点评',
}

/** A search result's text without its highlights. */
const plainText = (html = '') => new DOMParser().parseFromString(html, 'text/html').body.textContent

/** The post behind a search result, for whatever leaves its card. */
export const withoutHighlights = (post: PostRecord): PostRecord => ({
  ...post,
  title: plainText(post.title),
  summary: plainText(post.summary),
})

interface TextRun {
  text: string
  isTopic: boolean
}

/** Splits the summary at its topics. Only "#name " counts, with the trailing space. */
export function textRuns({ summary, topicList }: Pick<PostRecord, 'summary' | 'topicList'>): TextRun[] {
  const text = view.removeEmptyCharacters(summary ?? '')
  if (!topicList?.length) return text ? [{ text, isTopic: false }] : []
  const markers = topicList.map(topic => `#${topic} `)
  const literal = markers.map(marker => marker.replace(/[\\^$.*+?()[\]{}|/-]/g, '\\$&'))
  return text
    .split(new RegExp(`(${literal.join('|')})`))
    .filter(Boolean)
    .map(run => ({ text: run, isTopic: markers.includes(run) }))
}

const ended: Partial<Record<PostRedPacketInfo['status'], string>> = {
  expires: '红包已过期',
  all_received: '红包已领完',
  received: '红包已领取',
}
const receiveWords = { PL: '评论', DZ: '点赞' }

export const isRedPacketOver = ({ status }: PostRedPacketInfo) => status in ended
export const redPacketLabel = ({ status, receiveType }: PostRedPacketInfo) =>
  ended[status] ?? `${receiveType ? (receiveWords[receiveType] ?? '') : ''}动态即可领取`

export function shareDataOf({ postId, dataType, authorInfo, gameInfo, coverImg, summary }: PostRecord): ShareData {
  const name = authorInfo?.gamerName ?? ''
  const title =
    dataType === 'game_comment'
      ? `${name}对${gameInfo?.name ?? ''}发表的点评`
      : dataType === 'wenda'
        ? `${name}发布了一个问答`
        : `${name}发布了一个动态`
  return {
    title,
    summary: summary ?? '',
    imageUrl: (dataType === 'post' ? coverImg : gameInfo?.logo) ?? '',
    href: link('/pagesPost/postDetail', { postId }),
  }
}
