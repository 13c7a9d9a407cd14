/*
 * Takes a freshly registered account from the locked contract page to a signed contract that it
 * can download. Staff actions on the sandbox world stand in for the checks and the approval, and
 * the contract page is opened again after them to load the new state.
 */
import { readFile } from 'node:fs/promises'
import { expect, test } from '../fixtures'
import { addPicture, button, tapTwice } from '../steps'
import { signContract } from './signContract'

test('a new account applies, is approved, signs and reads its contract', async ({ phone, sandbox }) => {
  const { page, top } = phone
  const { staff, catalogue } = sandbox.world
  const { gamerId, nickName } = sandbox.world.register('13900000077')
  await phone.loginAs(nickName)
  await phone.open('/pagesContract/index')
  await button(top, '去解锁').tap()
  await expect(page.getByText('请先完成前置任务~')).toBeVisible()

  // Both tasks are done behind the page's back here, as this test is about the contract and not
  // about their forms.
  staff.act('account', gamerId, 'verifyRealName')
  staff.act('account', gamerId, 'bindClub')
  await phone.open('/pagesContract/index')
  await button(top, '去解锁').tap()
  await button(top, '星穹旅团').tap()
  await addPicture(top.getByRole('region', { name: '游戏实力截图' }))
  await top.getByRole('textbox', { name: '游戏昵称' }).fill('新人')
  await top.getByRole('textbox', { name: '自我介绍' }).fill('晚上都在')
  await expect(button(top, '提交')).not.toHaveClass(/disabled/)
  await tapTwice(button(top, '提交'))
  await expect(button(top, '审核中')).toBeDisabled()

  staff.act('application', gamerId, 'approve')
  await phone.open('/pagesContract/index')
  await button(top, '激活权益').tap()
  await signContract(phone)
  expect(catalogue.sellers.get(gamerId)).toMatchObject({ contract: 'SIGNED' })

  // Without a viewer the browser saves the file.
  await page.evaluate(() => Object.defineProperty(navigator, 'pdfViewerEnabled', { value: false }))
  // The wait for the download must be in place before the tap, or a quick download could be
  // missed.
  const [download] = await Promise.all([page.waitForEvent('download'), button(top, '查看协议').tap()])
  // Latin-1 turns each byte into one character, so a binary file can be read and matched as text.
  expect(await readFile(await download.path(), 'latin1')).toMatch(/^%PDF-/)
})
