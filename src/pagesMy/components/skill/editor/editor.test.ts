import { flushPromises } from '@vue/test-utils'
import { expect, onTestFinished, test, vi } from 'vitest'
import type { SkillsrvEditDetail } from '@/api/skillsrvApply'
import { openSheet } from '../../../../../tests/inSheet'
import AgreementSheet from './AgreementSheet.vue'
import { formProblem, priceProblem, toApply, toForm } from './form'

const rule = { id: 1, fieldName: '局', min: 5, max: 100, isRequired: true }
const voice = { id: 4, fieldType: 'voice', fieldName: '试音', fieldDesc: '', isRequired: true }
const stored = (changes: SkillsrvEditDetail = {}) =>
  toForm({
    srvName: '车队',
    cover: 'a.png',
    tags: '秒回,停用的标签',
    autoReceiveMessage: '马上到',
    orderWeekdayStr: '1,2,3,4,5',
    orderStartDtStr: '09:00:00',
    orderEndDtStr: '24:00:00',
    skillsrvPropJson: {
      skillsrvInfo: [
        { ...voice, value: 'a.mp3', voiceSeconds: 6 },
        { ...voice, id: 9, fieldType: 'unknown', value: 'kept' },
      ],
      priceRuleInfo: [{ ...rule, value: '20' }],
    },
    ...changes,
  })

test.each([
  ['', undefined],
  ['5', undefined],
  ['100', undefined],
  ['0', '价格请输入整数~'],
  ['05', '价格请输入整数~'],
  ['12.5', '价格请输入整数~'],
  ['4', '局价格不得小于5'],
  ['101', '局价格不得大于100'],
])('the price "%s": %s', (value, problem) => expect(priceProblem({ ...rule, value })).toBe(problem))

test.each<[SkillsrvEditDetail, string | undefined]>([
  [{}, undefined],
  [{ srvName: ' ', cover: '', tags: '' }, '请输入服务名称'],
  [{ cover: '', tags: '' }, '请上传封面图'],
  [{ tags: '', autoReceiveMessage: '' }, '请选择服务标签'],
  [{ autoReceiveMessage: '' }, '请填写自动回复'],
  [{ skillsrvPropJson: { skillsrvInfo: [voice], priceRuleInfo: [rule] } }, '试音不能为空'],
  [{ skillsrvPropJson: { skillsrvInfo: [], priceRuleInfo: [rule] } }, '局价格不能为空'],
  [{ orderEndDtStr: '09:00:00' }, '请选择正确的时间段'],
  [{ orderStartDtStr: undefined }, '请选择正确的时间段'],
])('saving %j: %s', (changes, problem) => expect(formProblem(stored(changes))).toBe(problem))

test('what was stored and is not shown goes back unchanged', () => {
  expect(toApply(stored(), '451', '1')).toMatchObject({
    tags: '秒回,停用的标签',
    orderStartDtStr: '09:00:00',
    orderEndDtStr: '24:00:00',
    propJsonData: {
      skillsrvInfo: [
        { id: 4, value: 'a.mp3', voiceSeconds: 6 },
        { id: 9, value: 'kept' },
      ],
    },
  })
})

test('agreeing takes the rules and five seconds with them, at every opening', async () => {
  const read = vi.fn().mockRejectedValueOnce({ code: 'device_no_network' }).mockReturnValue({ content: '<p>规则</p>' })
  const { button, tap, reopen } = await openSheet(AgreementSheet, {}, read)
  vi.useFakeTimers({ toFake: ['Date'] })
  onTestFinished(() => void vi.useRealTimers())
  const isDisabled = (name: string) => button(name)?.element.disabled

  vi.setSystemTime(Date.now() + 6000)
  await flushPromises()
  expect(isDisabled('同意并继续（5s）')).toBe(true)
  await tap('点击重试')
  vi.setSystemTime(Date.now() + 4000)
  await expect.poll(() => isDisabled('同意并继续（1s）')).toBe(true)
  vi.setSystemTime(Date.now() + 1000)
  await expect.poll(() => isDisabled('同意并继续')).toBe(false)

  await reopen()
  expect(isDisabled('同意并继续（5s）')).toBe(true)
})
