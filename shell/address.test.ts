import { expect, test } from 'vitest'
import { readUrl } from './address'

test.each<[url: string, path: string, query: Record<string, string>]>([
  ['/page/plain', '/page/plain', {}],
  ['/page/plain?', '/page/plain', {}],
  ['/page/plain?a=1#part?b=2', '/page/plain', { a: '1' }],
  ['/a?rate=100%25&sum=1%2B1&both=a%26b%3Dc', '/a', { rate: '100%', sum: '1+1', both: 'a&b=c' }],
  ['/a?name=%E9%98%BF%E6%9F%9A&raw=阿柚', '/a', { name: '阿柚', raw: '阿柚' }],
  ['/a?back=%2Fb%3Fid%3D5%2526', '/a', { back: '/b?id=5%26' }],
  [
    '/a?plus=a+b&bare&empty=&twice=1&twice=2&sign=x==',
    '/a',
    { plus: 'a+b', bare: '', empty: '', twice: '2', sign: 'x==' },
  ],
  ['/a?cut=%E9%98&half=50%&fine=%41', '/a', { cut: '%E9%98', half: '50%', fine: 'A' }],
])('reads %s', (url, path, query) => {
  expect(readUrl(url)).toEqual({ path, query })
})
