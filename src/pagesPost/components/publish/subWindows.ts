import { LIMIT, stack, usePage } from '@shell/pages'
import type { PostMediaInfo } from '@/api/post'
import type { TopicRecord } from '@/api/topic'
import { useBusEvent } from '@/composables/useBusEvent'
import { link } from '@/utils/navigation/link'
import { router } from '@/utils/navigation/routerUtil'
import { view } from '@/utils/ui/viewUtil'

declare module '@/utils/bus' {
  interface BusEvents {
    'topic-list-selected': (topic: TopicRecord) => void
    'bilibili-complete': (video: PostMediaInfo, url: string) => void
  }
}

interface Listeners {
  onTopicSelect: (topic: TopicRecord) => void
  handleBilibiliConfirm: (video: PostMediaInfo) => void
}

/** Listens to the sheets that open over a publishing page. Returns the function that opens one. */
export function useSubWindows({ onTopicSelect, handleBilibiliConfirm }: Listeners) {
  const page = usePage()
  const isOpener = () => stack.at(-2) === page
  useBusEvent('topic-list-selected', topic => isOpener() && onTopicSelect(topic))
  useBusEvent('bilibili-complete', video => isOpener() && handleBilibiliConfirm(video))

  return (name: 'topicList' | 'bilibiliPopup') => {
    // On a full stack the router would close every page, this one with its draft too.
    if (stack.length >= LIMIT) void view.showToast('打开的页面太多了，暂时无法使用')
    else router.navigateTo(link(`/pagesPost/subWindow/${name}`))
  }
}
