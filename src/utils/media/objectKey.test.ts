import { expect, it } from 'vitest'
import { objectKey, sizeOfKey } from './objectKey'

const UUID = /[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}/

it.each([
  ['a.jpg', { width: 1080, height: 1920 }, 'img/ID_w1080_h1920.jpg'],
  ['夏天.v2.PNG', { width: 1, height: 2 }, 'img/ID_w1_h2.PNG'],
  ['a.png', { width: 'auto', height: 'auto' }, 'img/ID_wauto_hauto.png'],
  ['voice.m4a', undefined, 'img/ID.m4a'],
  ['a.b/clip', { width: undefined, height: 0 }, 'img/ID'],
])('%s is stored under a key that includes its size', (name, size, key) => {
  expect(objectKey('img/', name, size).replace(UUID, 'ID')).toBe(key)
})

it.each([
  ['img/0a_w1080_h1920.jpg', { width: 1080, height: 1920 }],
  ['https://host/img/0a_w1_h2.jpg/listthumbnail', { width: 1, height: 2 }],
  ['img/0a_wauto_hauto.jpg', undefined],
  ['img/0a.jpg', undefined],
  [null, undefined],
])('%s has the size %o', (key, size) => {
  expect(sizeOfKey(key)).toEqual(size)
})
