import { describe, expect, it } from 'vitest'
import { dateFormat, formatNumberthousand, groupSeparator, richText } from './format'
import { withQuery } from './navigation/link'
import { emptySecrets, hideSecrets } from './network/secrets'

describe('formats', () => {
  it.each([
    ['2026-01-05 09:03:07', undefined, '2026-01-05 09:03:07'],
    ['2026-01-05 09:03:07', 'M月d日', '1月5日'],
    ['2026-11-25 09:03:07', 'yy/MM/dd h:mm', '26/11/25 9:03'],
  ])('%s as %s', (date, pattern, text) => expect(dateFormat(date, pattern)).toBe(text))

  it.each([
    [12000.5, '12,000.50'],
    [1234567, '1,234,567.00'],
    ['', '0.00'],
    [0, '0.00'],
    [null, '0.00'],
    ['0.1', '0.10'],
    [-1234.5, '-1,234.50'],
  ])('amount %s', (value, text) => expect(formatNumberthousand(value)).toBe(text))

  it('keeps all decimals when grouping thousands', () =>
    expect(groupSeparator('1234567.12345')).toBe('1,234,567.12345'))

  it('makes pictures fit and leaves other texts alone', () => {
    const plain = '<p style="width:900px;">a<br/></p>'
    expect(richText(plain)).toBe(plain)
    const cleaned = richText(
      '<p style="width:900px;color:red">a<br/></p><IMG src="x"><img width="900" style=\'float:left\' src="y">',
    )
    expect(cleaned).not.toMatch(/900|float|<br/)
    expect(cleaned.match(/<img style="max-width:100%;/g)).toHaveLength(2)
  })
})

describe('addresses', () => {
  it('encodes every value once', () => {
    expect(withQuery('/a', { topic: 'C++ & 50%', none: undefined, id: 5 })).toBe('/a?topic=C%2B%2B%20%26%2050%25&id=5')
    expect(withQuery('/a?x=1', { y: '=' })).toBe('/a?x=1&y=%3D')
  })
})

describe('secrets', () => {
  it('masks them in reports but keeps the response code', () => {
    expect(
      hideSecrets({
        nickName: '1',
        password: 'p',
        payPwd: 'p',
        code: '1234',
        nested: [{ accessToken: 't', stoken: '' }],
      }),
    ).toEqual({
      nickName: '1',
      password: '***',
      payPwd: '***',
      code: '***',
      nested: [{ accessToken: '***', stoken: '' }],
    })
    const personal = [
      'tel',
      'pwd',
      'pwdTwo',
      'newPwd',
      'idCard',
      'idCardNo',
      'youthProtectPwd',
      'halvenaNo',
      'bankcardNo',
    ]
    for (const key of personal) expect(hideSecrets({ [key]: '99' })).toEqual({ [key]: '***' })
    expect(hideSecrets({ name: '张三', idCard: '99' })).toEqual({ name: '***', idCard: '***' })
    expect(hideSecrets({ code: 'error', data: { code: '1234' } }, ['code'])).toEqual({
      code: 'error',
      data: { code: '***' },
    })
  })
  it.each([
    ['type=1&tel=138&stoken=abc&sid=9&passToken=7', 'type=1&tel=&stoken=&sid=&passToken='],
    ['realName=abc&a=1', 'realName=&a=1'],
    ['url=%2Fact%2Fx%3F_velt_auth_code%3Dabc%26a%3D1', 'url=%2Fact%2Fx%3F_velt_auth_code%3D%26a%3D1'],
    ['type=app&user=ticket&auth_code=9', 'type=app&user=&auth_code='],
    ['returnUrl=/a?code=9', 'returnUrl=/a?code='],
    ['postId=5&name=%E0%A4%A', 'postId=5&name=%E0%A4%A'],
  ])('%s', (query, shown) => expect(emptySecrets(query)).toBe(shown))
})
