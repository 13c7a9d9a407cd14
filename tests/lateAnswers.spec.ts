import { expect, test, type Phone } from './fixtures'
import { button, gate, pullDown } from './steps'

type Step = (phone: Phone) => Promise<unknown>

const notice = ({ top }: Phone) => top.locator('.message-card').filter({ hasText: '北巷 申请加入' })

/** What a user does to a row while its list is read again, and what must show once that answer has come. */
const cases: [what: string, address: string, path: string, row: string, act: Step, seen: Step][] = [
  [
    'a joined circle',
    '/pagesHome/discoverCommu',
    '/circle/pageQueryCircle',
    '山海行纪',
    async ({ page, top }) => {
      await button(top, '关注山海行纪').tap()
      await expect(page.getByText('关注成功')).toBeVisible()
    },
    ({ top }) => expect(button(top, '关注山海行纪')).toHaveCount(0),
  ],
  [
    'a read notification',
    '/pagesMsg/serviceMsg',
    '/notify/getNotifys',
    '北巷 申请加入',
    async phone => {
      await notice(phone).tap()
      await expect(button(phone.top, '同意')).toBeVisible()
    },
    phone => expect(notice(phone).getByRole('img', { name: '未读' })).toHaveCount(0),
  ],
]

for (const [what, address, path, row, act, seen] of cases)
  test(`${what} stays when a refresh brings an older state`, async ({ phone }) => {
    const { page, top } = phone
    await phone.loginAs('阿柚')
    await phone.open(address)
    await expect(top.getByText(row).first()).toBeVisible()
    const { until, release } = gate()
    const written = new Promise<void>(resolve =>
      page.route(`**${path}`, async route => {
        const response = await route.fetch()
        resolve()
        await until
        await route.fulfill({ response })
      }),
    )
    await pullDown(page)
    await written
    await act(phone)
    release()
    await expect(top.locator('.pull-circle.busy')).toHaveCount(0)
    await seen(phone)
  })
