import { expect, test } from 'vitest'
import { playerAddress, sandboxOf } from './playerAddress'

const { host, origin } = location

test.each([
  ['player.bilibili.com/player.html?aid=1', 'https://player.bilibili.com/player.html?aid=1'],
  ['www.bilibili.com/blackboard/redirect.html', ''],
  ['b23.tv/abc', ''],
  [`${host}/sandbox/player/wide`, `${origin}/sandbox/player/wide`],
  [`${host}/pagesPassport/mvUnionLogin?userId=1&ticket=2`, ''],
  [`${host}/sandbox/player/../../pagesPassport/mvUnionLogin`, ''],
  ['bilibili.com.example.com/player.html', ''],
  ['player.bilibili.com@example.com/', ''],
  ['', ''],
])('the player at "%s" opens "%s"', (videoUrl, address) => {
  expect(playerAddress(videoUrl)).toBe(address)
})

test("only the foreign player keeps its own origin: this app's storage has the login", () => {
  const isOpen = (videoUrl: string) => sandboxOf(playerAddress(videoUrl)).includes('allow-same-origin')
  expect(['player.bilibili.com/player.html', `${host}/sandbox/player/wide`].map(isOpen)).toEqual([true, false])
})
