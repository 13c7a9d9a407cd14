import { expect, test } from 'vitest'
import { buildOfflinePushInfo } from './offlinePush'

test.each([
  ['GROUP@a#1', { sender: '@a#1', chatType: 2 }],
  ['C2Cyou', { sender: 'me', chatType: 1 }],
])('a push from %s opens the same chat on the other side', (conversationID, entity) => {
  const { extension, description } = buildOfflinePushInfo(
    conversationID,
    { type: 'TIMTextElem', payload: { text: '好[TUIEmoji_Like]' } },
    { userID: 'me', nick: '阿柚', avatar: '' },
  )
  expect(JSON.parse(extension)).toMatchObject({ type: 'im_msg', entity })
  expect(description).toBe('好[赞]')
})
