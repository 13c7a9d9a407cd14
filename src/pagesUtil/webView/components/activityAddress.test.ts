import { expect, it } from 'vitest'
import { config } from '@/config'
import { activityAddress } from './activityAddress'

config.h5url = 'https://web.test'

it.each([
  ['/act/sign', '?env=app'],
  ['/act/sign?x=1', '&env=app'],
])('opens the activity %s', (path, added) => {
  expect(activityAddress(path, { env: 'app' })).toBe(`https://web.test${path}${added}`)
})

it('drops a credential that somebody else put into the link', () => {
  expect(activityAddress('/act/sign?x=1&_velt%5Fauth_code=theirs', { env: 'app' })).toBe(
    'https://web.test/act/sign?x=1&env=app',
  )
})

it.each([
  '',
  '/actor/sign',
  '/pages/mine/mine',
  '/act/../pages/mine/mine',
  '/act/%2e%2e/res/a.html',
  '.evil.example/act/sign',
  '@evil.example/act/sign',
  ':pass@evil.example/act/sign',
  '//evil.example/act/sign',
  '\\\\evil.example/act/sign',
  'https://evil.example/act/sign',
  'javascript:alert(1)//act/',
])('carries no credential to "%s"', path => {
  expect(activityAddress(path, { _velt_auth_code: 'secret' })).toBeUndefined()
})
