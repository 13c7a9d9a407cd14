/*
 * Serves the official notices, which everybody shares, and the system notifications of the caller.
 * Both use isNotify for "already read", but a notice gets it on each request from a separate
 * record of readers, while a notification carries it as a stored flag. An unknown id is refused
 * through mustExist.
 */
import type { Notice, NoticeApi, NotifyApi, ServiceNotify, UnreadNotifyPoints } from '../../../src/api/inbox'
import { formatDateTime } from '../../dates'
import type { Notification } from '../../inbox/notifications.area'
import { paged } from '../../paging'
import { mustExist } from '../../reply'
import { serve } from '../../routes'
import type { Gamer } from '../../world'

/**
 * The raw time is split off, so only its formatted form goes out.
 */
const toNotify = ({ time, ...fields }: Notification): ServiceNotify => ({ ...fields, notifyDt: formatDateTime(time) })

/** Official notices and system notifications. */
export default serve<NoticeApi & NotifyApi>(({ world: { officialNotices, notifications } }) => {
  const { all, readers } = officialNotices
  // The caller is optional because a single notice can be opened without logging in; nothing is
  // then marked as read.
  const noticesFor = (me?: Gamer): Notice[] =>
    all.map(notice => ({ ...notice, isNotify: !!me && readers.has(notice.noticeId, me.gamerId) }))
  const mustNotice = (id: string, me?: Gamer) =>
    mustExist(
      noticesFor(me).find(({ noticeId }) => noticeId === id),
      '内容不存在',
    )

  return {
    'POST /notice/getNotices': ({ me, input }) => paged(input, noticesFor(me), 'noticeId'),
    'GET /notice/getNotice/:id': { public: ({ me, input }) => mustNotice(input.text('id'), me) },
    'POST /notice/updateNoticePvUv': ({ me, input }) =>
      readers.add(mustNotice(input.must('noticeId')).noticeId, me.gamerId),

    'GET /notify/getMyServiceUnReadNotify': ({ me }): UnreadNotifyPoints => {
      // The total counts every unread notification whatever its type, so it is not computed from
      // the counts by type.
      const unread = notifications.of(me.gamerId).filter(({ isNotify }) => !isNotify)
      const count = (type: Notification['notifyType']) => unread.filter(({ notifyType }) => notifyType === type).length
      return {
        allRedPoint: unread.length,
        skillsrvRedPoint: count('skillSrv'),
        questRedPoint: count('quest'),
        qvpRedPoint: count('qvp'),
        walletRedPoint: count('wallet'),
        groupRedPoint: count('group'),
        clubRedPoint: count('club'),
      }
    },
    'POST /notify/getNotifys': ({ me, input }) => {
      const type = input.text('notifyType')
      // Without a type in the request, the whole list passes.
      const rows = notifications.of(me.gamerId).filter(({ notifyType }) => !type || notifyType === type)
      return paged(input, rows, 'notifyId', toNotify, 20)
    },
    'GET /notify/isRead/:notifyId': ({ me, input }) => {
      // Looks only through the caller's own notifications, so the id of somebody else's is refused
      // like an unknown one.
      const notification = notifications.of(me.gamerId).find(({ notifyId }) => notifyId === input.must('notifyId'))
      // Changes the object that was found, so the mark lasts only if the store hands out its own
      // objects.
      mustExist(notification, '通知不存在').isNotify = true
    },
  }
})
