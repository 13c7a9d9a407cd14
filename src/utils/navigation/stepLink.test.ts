import { beforeEach, expect, it, vi } from 'vitest'
import { admitLaunch } from '@/utils/session/loginGuard'
import { stepLink } from './stepLink'

vi.mock('@/utils/chat/imUtil')

const LOGIN = '/pagesPassport/index'
const PHONE = '/pagesPassport/mobileNumberVerification'
const CODE = '/pagesPassport/shortMessageVerification'

beforeEach(() => {
  sessionStorage.clear()
  stepLink(PHONE, {})
  stepLink(PHONE, { type: 'appwx', sid: 'own sid' })
  stepLink(CODE, { tel: '13800000001', stoken: 'own-token' })
})

it.each([
  [PHONE, true],
  [`${PHONE}?type=appwx&sid=own%20sid`, true],
  [`${CODE}?tel=13800000001&stoken=own-token`, true],
  [`${PHONE}?type=appwx&sid=theirs`, false],
  [`${PHONE}?type=appwx&sid=theirs&x=34dwas7`, false], // without a seed, its hash is that of the bare phone page
  [`${PHONE}?type=appwx&%73id=theirs`, false],
  [`${CODE}?tel=13800000001&stoken=own-token&type=appwx&sid=theirs`, false],
  [`${CODE}?tel=call-this-number`, false],
  ['/pagesPassport/resetPassword?sid=theirs', false],
  ['/pagesPassport/resetPassword?type=forget&code=theirs', false],
  ['/pagesMy/setting/changePhone?passToken=theirs', false],
])('%s opens: %s', (url, opens) => expect(admitLaunch(url)).toBe(opens ? url : LOGIN))

it('stores no token', () => {
  expect(sessionStorage.getItem('stepLinks')).not.toContain('own')
})
