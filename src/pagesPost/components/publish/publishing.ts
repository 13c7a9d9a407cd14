import type Delta from 'quill-delta'
import type { PostMediaInfo, PostPublishBody, WendaPublishBody } from '@/api/post'
import { payOnce, sendOnce } from '@/components/purchase/pay/requestIds'
import { useUploadStore, type UploadTask, type UploadTaskItem } from '@/store/upload'
import { bus } from '@/utils/bus'
import { http } from '@/utils/network/http'
import { processError } from '@/utils/network/processError'
import { isUnanswered, readError } from '@/utils/network/readError'
import { view } from '@/utils/ui/viewUtil'

declare module '@/utils/bus' {
  interface BusEvents {
    POST_UPLOAD: () => void
    QA_UPLOAD: () => void
  }
}

export interface Bodies {
  post: PostPublishBody
  wenda: WendaPublishBody
}
export type Kind = keyof Bodies

/** What an upload task keeps, so that the page can be opened on it again. */
type TaskParams<K extends Kind> = Bodies[K] & Draft

interface Draft {
  draftId: string
  delta: Delta
}

export const MAX_TITLE = 35
const MAX_CONTENT = 3000

/** Topics and emoji from the toolbar can take a text past the limit of its field. */
export function lengthFault(title: string, content: string): string | undefined {
  if (title.length > MAX_TITLE) return `标题字数不能超过${MAX_TITLE}个字哦`
  if (content.length > MAX_CONTENT) return `正文内容不能超过${MAX_CONTENT}个字哦`
  return undefined
}

const requests: { [K in Kind]: (body: Bodies[K]) => Promise<{ data?: string }> } = {
  post: body => http.post('/post/publishPost', body, { showToast: false }),
  wenda: body => http.post('/wenda/publishWenda', body, { showToast: false }),
}

/**
 * Resolves to the new post's id. A draft is published and paid once, also if it is sent again after a lost answer. Where
 * nothing is paid, a changed text counts as another post.
 */
export async function apiPublish<K extends Kind>(kind: K, body: Bodies[K], draftId: string) {
  const isPaid = ('RP' in body && body.RP) || ('rewardAmount' in body && body.rewardAmount)
  const send = (requestId: number) => requests[kind]({ ...body, requestId })
  const { data } = isPaid
    ? await payOnce(draftId, send, Infinity)
    : await sendOnce(`${draftId} ${body.title} ${body.content}`, send, { ms: Infinity })
  return data
}

/** Describes an own video by its uploaded files. */
export function ownMediaInfo([video, poster]: UploadTaskItem[]): PostMediaInfo {
  const { fileId, size, width, height, duration } = video!
  return {
    source: 'velt',
    videoUrl: fileId,
    posterUrl: poster?.fileId ?? '',
    fileSize: size,
    width,
    height,
    duration: Math.ceil(duration || 0),
  }
}

/** Uploads the files, then publishes. It outlives the page; a failure stays in the store for the home page's retry. */
export function publishInBackground<K extends Kind>(kind: K, body: Bodies[K], draft: Draft, files: UploadTaskItem[]) {
  const store = useUploadStore()

  async function onFinish({ taskId, uploadFiles }: UploadTask) {
    if (uploadFiles.some(file => !file.uploaded)) {
      const errorMessage = '视频上传失败，请重新发布'
      void view.showToast(errorMessage)
      return store.failTask({ taskId, error: new Error(errorMessage), errorMessage })
    }
    try {
      const { orientation, needRotate, rotateDeg, compressOrientation } = uploadFiles[0]!
      const mediaInfo = { ...ownMediaInfo(uploadFiles), orientation, needRotate, rotateDeg, compressOrientation }
      await apiPublish(kind, { ...body, mediaInfo }, draft.draftId)
      bus.emit('POST_UPLOAD')
      void view.showToast('发布成功')
      store.finishedTask(taskId)
    } catch (error) {
      processError(error)
      store.failTask({ taskId, error, errorMessage: readError(error).message || '请稍后重试' })
    }
  }

  const params: TaskParams<K> = { ...body, ...draft }
  store.createTask({ type: kind, scene: 'default', params, uploadFiles: files, onFinish: task => void onFinish(task) })
}

/** Keeps what was refused after its page was left, as a failed task: the home page shows it, and the editor opens on it. */
export function keepRefused<K extends Kind>(
  kind: K,
  body: Bodies[K],
  draft: Draft,
  uploadFiles: UploadTaskItem[],
  error: unknown,
) {
  const params: TaskParams<K> = { ...body, ...draft }
  useUploadStore().addFailedTask({ type: kind, params, uploadFiles }, error, readError(error).message || '请稍后重试')
}

/**
 * The user's own failed task of this kind: the one that a link names, or the last. A link may name any id. What may have
 * been published without an answer comes back only by its id: a new post written over it could count as the same one.
 */
export function findFailedTask<K extends Kind>(kind: K, taskId?: string) {
  const task = useUploadStore().ownTasks.findLast(
    one => one.type === kind && one.isError && (taskId ? one.taskId === taskId : !isUnanswered(one.error)),
  )
  // `publishInBackground` wrote these parameters for this kind.
  return task && { ...task, params: task.params as TaskParams<K> }
}
