import { readFile } from 'node:fs/promises'
import { expect, test } from '../fixtures'
import { addPicture, button, dialogWith, gate, tapTwice } from '../steps'

test('a founder writes a declaration, saves its poster, changes it and deletes it', async ({
  open,
  top,
  page,
  loginAs,
  sandbox,
}) => {
  const { clubs, staff } = sandbox.world
  const approve = () => staff.act('clubDeclaration', clubs.declarations.of('20001', '1001')!.declarationId, 'approve')
  const card = button(top, /^柚子茶俱乐部/)
  async function visitColumn() {
    await top.getByRole('tab', { name: '工具' }).tap()
    await top.getByRole('tab', { name: '俱乐部' }).tap()
  }
  await loginAs('阿柚')
  await open('/pages/index/index?gameId=1001')
  await visitColumn()
  await button(top, '加入俱乐部').tap()
  await button(top, '确认发布').tap()
  await top.getByRole('textbox').fill('周五晚上一起开荒')
  await addPicture(top.getByRole('group', { name: '会长联系方式' }))
  await addPicture(top.getByRole('group', { name: '俱乐部群聊' }))
  await tapTwice(button(top, '提交审核'))
  await expect(button(top, '发布宣言')).toBeVisible()

  approve()
  await visitColumn()
  await card.tap()
  const [saved] = await Promise.all([page.waitForEvent('download'), button(top, '保存图片').tap()])
  const png = await readFile(await saved.path())
  expect(png.readUInt32BE(16) / png.readUInt32BE(20)).toBe(343 / 357)
  await button(dialogWith(top, '保存图片'), '关闭').tap()

  await button(top, '发布宣言').tap()
  await expect(top.getByRole('textbox')).toHaveValue('周五晚上一起开荒')
  await top.getByRole('textbox').fill('改到周六了')
  await button(top, '提交审核').tap()
  await expect(button(top, '发布宣言')).toBeVisible()
  await expect(card).toHaveCount(0)

  approve()
  await visitColumn()
  await expect(card).toContainText('改到周六了')
  await button(top, '发布宣言').tap()
  await button(top, '删除宣言').tap()
  await button(top, '确认').tap()
  await expect(button(top, '发布宣言')).toBeVisible()
  await expect(card).toHaveCount(0)
})

test('a poster that was closed while loading does not paint over the next', async ({ open, top, page, sandbox }) => {
  const painted = () => top.locator('canvas').evaluate((canvas: HTMLCanvasElement) => canvas.toDataURL())
  async function show(index: number) {
    await top.locator('.club-card').nth(index).tap()
  }
  const close = () => button(dialogWith(top, '保存图片'), '关闭').tap()
  await open('/pages/index/index?gameId=1001')
  await top.getByRole('tab', { name: '俱乐部' }).tap()

  const slow = gate()
  const path = `/res/${sandbox.world.clubs.declarations.all[0]!.content.clubContactImg}`
  sandbox.faults.add({ path, until: slow.until })
  await show(0)
  await expect(button(top, '保存图片')).toBeDisabled()
  await close()
  await show(1)
  await expect(button(top, '保存图片')).toBeEnabled()
  const second = await painted()
  await Promise.all([page.waitForEvent('requestfinished', request => request.url().endsWith(path)), slow.release()])
  await Promise.all([page.waitForEvent('download'), button(top, '保存图片').tap()])
  expect((await painted()) === second).toBe(true)
})
