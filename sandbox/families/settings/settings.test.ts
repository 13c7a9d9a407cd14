// @vitest-environment node
import { expect, test } from 'vitest'
import { DAY } from '../../clock'
import { openSandbox } from '../../openSandbox'
import { DELETED_IDENTITY } from '../../world/accounts'

const GAMER = '20005'
const identity = { realName: '张三', idCardNo: '99010119980101001x' }

test('a real name is checked, kept, and shown with its number masked', async () => {
  const sandbox = openSandbox()
  const gamer = sandbox.as(GAMER)
  const submit = (more = {}) => gamer.post('/gamerCenter/realNameAuth', { ...identity, ...more })
  const code = (name: string) => `realNameAuthService.createGamerRealNameAuth.${name}`

  expect(await submit({ realName: ' ' })).toMatchObject({ message: '请输入姓名' })
  expect(await submit({ idCardNo: DELETED_IDENTITY })).toMatchObject({ code: code('accountIsCancellation') })
  for (const left of ['4', '3', '2', '1', '0'])
    expect(await submit({ idCardNo: '990101199802300011' })).toMatchObject({
      code: code('authUpperLimit'),
      message: left,
    })
  expect(await submit()).toMatchObject({ code: code('noAttempts') })
  expect(await gamer.get('/gamerCenter/getRealNameAuth')).toMatchObject({ data: null })

  sandbox.world.clock.advance(DAY)
  const later = sandbox.as(GAMER)
  expect(await later.post('/gamerCenter/realNameAuth', identity)).toMatchObject({ code: 'succ' })
  expect(await later.get('/gamerCenter/getRealNameAuth')).toMatchObject({
    data: { realName: '张三', idCardNo: '9901**********001X' },
  })
  expect(await later.post('/gamerCenter/realNameAuth', identity)).toMatchObject({ code: code('repeated') })
})

test("youth mode ends with the gamer's own password or identity, and not by guessing", async () => {
  const { as, world } = openSandbox()
  world.accounts.get(GAMER)!.isRealNameAuthed = false
  const gamer = as(GAMER)
  const close = (youthProtectPwd: string) =>
    gamer.post('/youthProtect/closeYouthProtect', { gamerId: GAMER, youthProtectPwd })
  const reset = (name: string) =>
    gamer.post('/youthProtect/resetYouthProtect', { gamerId: GAMER, name, idCard: identity.idCardNo })
  const set = (gamerId: string, youthProtectPwd: string) =>
    gamer.post('/youthProtect/setYouthProtectPassword', {
      gamerId,
      youthProtectPwd,
      confirmYouthProtectPwd: '1234',
    })

  expect(await set('20001', '1234')).toMatchObject({ code: 'unauthorized' })
  expect(await set(GAMER, '1235')).toMatchObject({ message: '两次密码输入不一致' })
  await set(GAMER, '1234')
  expect(await reset('张三')).toMatchObject({ code: 'youthProtect.noIdentity' })
  await gamer.post('/gamerCenter/realNameAuth', identity)
  expect(await reset('李四')).toMatchObject({ code: 'youthProtect.wrong' })
  expect(await reset('张三')).toMatchObject({ code: 'succ' })

  await set(GAMER, '1234')
  for (let n = 0; n < 9; n++) expect(await close('0000')).toMatchObject({ code: 'youthProtect.wrong' })
  expect(await close('1234')).toMatchObject({ code: 'youthProtect.locked' })
})

test.each([
  [{ info: ' 九个字的描述不够长 ' }, '问题描述至少10个字'],
  [{ fileImgs: Array.from('12345', fileId => ({ fileId })) }, '最多上传4张图片'],
  [{ fileImgs: [{ fileId: 'avatar/1.png' }] }, '文件不存在，请重新上传'],
])('feedback is refused: %j', async (more, message) => {
  const { as, world } = openSandbox()
  const feedback = { info: '这里有十个字的描述哦', fileImgs: [], ...more }
  expect(await as(GAMER).post('/feedback/submitFeedback', feedback)).toMatchObject({ message })
  expect(world.feedback).toEqual([])
})
