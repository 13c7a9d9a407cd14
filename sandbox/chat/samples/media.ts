import type { MessageContent } from '../../../src/api/chat'
import type { Gamer } from '../../world/people'
import { picture } from '../../world/random'
import { chatUser } from '../users'
import { CLIP, NOTES, sampleFiles } from './files'

export const text = (text: string): MessageContent => ({ type: 'TIMTextElem', payload: { text } })

export const photo = (seed: number, width: number, height: number): MessageContent => ({
  type: 'TIMImageElem',
  payload: {
    ImageInfoArray: Array.from({ length: 3 }, () => ({
      URL: picture('photo', seed, width, height),
      Width: width,
      Height: height,
    })),
  },
})

export const voice = (seconds: number): MessageContent => ({
  type: 'TIMSoundElem',
  payload: { url: `gen/voice/${seconds}_F_${seconds}.wav`, name: 'voice.wav', size: 32_000 * seconds, seconds },
})

const sent = (url: string, name: string) => ({ url, name, size: sampleFiles.get(url)!.body.size })

export const video: MessageContent = {
  type: 'TIMVideoElem',
  payload: {
    ...sent(CLIP, '精彩时刻.webm'),
    width: 480,
    height: 270,
    seconds: 3,
    poster: picture('scene', 3, 480, 270),
  },
}
export const file: MessageContent = { type: 'TIMFileElem', payload: sent(NOTES, '周常副本攻略.txt') }
export const face: MessageContent = { type: 'TIMFaceElem', payload: { index: 1, data: 'yz00' } }
export const location: MessageContent = {
  type: 'TIMLocationElem',
  payload: { description: '星河电竞馆（湖滨店）', longitude: 120.1614, latitude: 30.2593 },
}

/** What somebody said, forwarded as one message. `time` is in seconds. */
export function mergedRecord({ gamerId, nickName: nick, avatar }: Gamer, time: number): MessageContent {
  const lines: [string, MessageContent][] = [
    ['周六晚上八点集合', text('周六晚上八点集合')],
    ['[图片]', photo(63, 1200, 900)],
    ['[语音]', voice(2)],
    ['[位置]', location],
  ]
  return {
    type: 'TIMRelayElem',
    payload: {
      title: `${nick}的聊天记录`,
      abstractList: lines.map(([abstract]) => `${nick}: ${abstract}`),
      messageList: lines.map(([, content], i) => ({
        ...content,
        ID: `merged${i}`,
        from: chatUser(gamerId),
        nick,
        avatar,
        time: time + 60 * i,
      })),
    },
  }
}
