/*
 * Reads, sends and ends the conversation of a consultation, with one set of routes for the user
 * and one for the butler. Each route first finds the session through ofUser or ofButler, which
 * ties it to the caller. Entries are told apart by their serial, which serves as the cursor in
 * lastMsgDt and is also what sending returns. A butler's message passes through readContent before
 * it reaches the session.
 */
import type { MessageContent } from '../../src/api/chat'
import type { KfPayloads, KfSendRequest, KfSessionApi } from '../../src/api/kfSession'
import { inputOf, type Input } from '../input'
import type { Entry, Session } from '../kf/records'
import { toMessage, toSession } from '../kf/rows'
import { isStorageKey, limitedText } from '../limits'
import { Refusal } from '../reply'
import { serve, type Call } from '../routes'

const PAGE = 20
/** The editor takes 2000 characters, and an emoji's key is longer than its name. */
const MAX_TEXT = 12 * 1024

const MAX_ADDRESS = 1024
/** By group, from 1. */
const FACE_NAMES = [/^yz(0\d|1[0-7])$/, /^ys(0\d|1[0-5])$/, /^gcs(0\d|1[0-6])$/]

/**
 * All three shapes at once, so each field can be read by name. Which of them are really there is
 * checked for each type.
 */
type Payload = KfPayloads['TIMTextElem'] & KfPayloads['TIMFaceElem'] & KfPayloads['TIMImageElem']

/**
 * Each branch builds a new payload from the fields it has checked, so extra fields in the request
 * go no further.
 */
function readContent(input: Input<KfSendRequest>): MessageContent {
  const type = input.oneOf('type', ['TIMTextElem', 'TIMFaceElem', 'TIMImageElem'], '不支持该消息类型')
  // A missing payload becomes an empty one and is refused by the branch for its type.
  const payload = inputOf<Payload>(input.record('payload')?.all ?? {})
  if (type === 'TIMFaceElem') {
    const [index, data] = [payload.number('index') ?? 0, payload.text('data')]
    // With index 1, "yz05" matches the first pattern; with index 2 it is tested against the second
    // and refused. An index without a pattern gives undefined and is refused too.
    if (!FACE_NAMES[index - 1]?.test(data)) throw new Refusal('param.error', '表情不存在')
    return { type, payload: { index, data } }
  }
  if (type === 'TIMImageElem') {
    // Both "auto" and a missing side become 0.
    const side = (name: 'imgWidth' | 'imgHeight') => (payload.text(name) === 'auto' ? 0 : (payload.number(name) ?? 0))
    // The app sends an address below "/res/". As a key, the user can forward the picture like any other.
    const URL = limitedText(payload.must('imgUrl').replace(/^.*?\/res\//, ''), MAX_ADDRESS)
    // An address without "/res/" comes through the replacement unchanged, so a full address of
    // another server ends here.
    if (!isStorageKey(URL)) throw new Refusal('param.error', '图片地址错误')
    const size = { URL, Width: side('imgWidth'), Height: side('imgHeight') }
    // There is only one picture, so it fills all three entries.
    return { type, payload: { ImageInfoArray: [size, size, size] } }
  }
  // Not trimmed: blanks are sent as they are.
  const { text } = payload.all
  // The raw value may be of any type, so it is checked here. A text of blanks passes; only an
  // empty one is refused.
  if (typeof text !== 'string' || !text) throw new Refusal('param.error', '消息不能为空')
  return { type, payload: { text: limitedText(text, MAX_TEXT) } }
}

export default serve<KfSessionApi>(({ world }) => {
  const { kf } = world
  const ofUser = ({ me, input }: Call<{ sessionId: string }>) => kf.ofUser(me.gamerId, input.must('sessionId'))
  const ofButler = ({ me, input }: Call<{ sessionId: string }>) => kf.ofButler(me.gamerId, input.must('sessionId'))
  const toMessages = (session: Session, entries: Entry[]) => entries.map(entry => toMessage(world, session, entry))
  // Takes the newest entries below the cursor. With serials 1 to 45, no cursor gives 26 to 45,
  // cursor 26 gives 6 to 25, and cursor 6 gives the rest. The cursor itself is left out, so pages
  // do not overlap.
  const pageBefore = (session: Session, cursor = Infinity) =>
    toMessages(session, session.entries.filter(({ serial }) => serial < cursor).slice(-PAGE))

  return {
    'GET /kf/userside/getSessionInfo': call => toSession(world, ofUser(call)),
    'POST /kf/userside/getKfSessionMessagess': call => pageBefore(ofUser(call), call.input.number('lastMsgDt')),
    'POST /kf/userside/userStopSession/:sessionId': call => kf.stop(ofUser(call)),

    'GET /kf/kfside/getSessionInfo': call => toSession(world, ofButler(call)),
    'POST /kf/kfside/getMyWipServiceList': call => {
      // The named session is listed even when it has ended; the butler's others only while they
      // are open.
      const named = ofButler(call)
      return kf
        .where(one => one === named || (one.isOpen && one.butler === named.butler))
        .map(one => toSession(world, one))
    },
    'GET /kf/kfside/getHistoryMessages': call => pageBefore(ofButler(call), call.input.number('lastMsgDt')),
    'GET /kf/kfside/getLastMessages': call => {
      const session = ofButler(call)
      // Without a cursor everything above serial 0 is returned. Unlike the history, this has no
      // page limit.
      const cursor = call.input.number('lastMsgDt') ?? 0
      return toMessages(
        session,
        session.entries.filter(({ serial }) => serial > cursor),
      )
    },
    'GET /kf/kfside/readAll': call => kf.readAll(ofButler(call)),
    'POST /kf/kfside/sendKfMessage': call =>
      String(kf.send(ofButler(call), readContent(call.input), limitedText(call.input.must('uid'))).serial),
    'POST /kf/kfside/inviteRating?sessionId=:sessionId': call => {
      const session = ofButler(call)
      // Both conditions are tested before the invitation is made, so a refusal leaves the session
      // as it was.
      if (!session.isOpen) throw new Refusal('kf.session.closed', '会话已结束')
      if (session.rating) throw new Refusal('kf.session.rated', '用户已经评价过本次服务')
      kf.inviteRating(session)
    },
  }
})
