import { expect, test } from 'vitest'
import { playerAddress } from './playerAddress'

const { host, origin } = location

test.each([
  ['player.bilibili.com/player.html?aid=1', 'https://player.bilibili.com/player.html?aid=1'],
  ['b23.tv/abc', 'https://b23.tv/abc'],
  [`${host}/sandbox/player/wide`, `${origin}/sandbox/player/wide`],
  [`${host}/pagesPassport/mvUnionLogin?userId=1&ticket=2`, ''],
  [`${host}/sandbox/player/../../pagesPassport/mvUnionLogin`, ''],
  ['bilibili.com.example.com/player.html', ''],
  ['player.bilibili.com@example.com/', ''],
  ['', ''],
])('the player at "%s" opens "%s"', (videoUrl, address) => {
  expect(playerAddress(videoUrl)).toBe(address)
})
