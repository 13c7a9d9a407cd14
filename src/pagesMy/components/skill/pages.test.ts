import { DOMWrapper, mount } from '@vue/test-utils'
import { afterEach, expect, test, vi } from 'vitest'
import type { Component } from 'vue'
import type { SkillsrvEditDetail } from '@/api/skillsrvApply'
import RecordAudio from '@/components/recordAudio/recordAudio.vue'
import { router } from '@/utils/navigation/routerUtil'
import { http } from '@/utils/network/http'
import { view } from '@/utils/ui/viewUtil'
import { openPage } from '../../../../tests/inPage'
import CheckMold from '../../service/checkMold.vue'
import Edit from '../../service/edit.vue'
import Front from '../../service/front.vue'
import MyServices from '../../service/index.vue'

afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})

/** A page whose reads are answered by `replies`, by a word of their path. Any other reply has no `data`. */
async function openService(component: Component, address: string, replies: Record<string, unknown> = {}) {
  const { frame, global } = await openPage(`/pagesMy/service/${address}`)
  vi.useFakeTimers()
  const reply = async (path: string) => ({
    data: structuredClone(Object.entries(replies).find(([word]) => path.includes(word))?.[1]),
  })
  vi.spyOn(http, 'get').mockImplementation(reply as never)
  const post = vi.spyOn(http, 'post').mockImplementation(reply as never)
  const toast = vi.spyOn(view, 'showToast').mockResolvedValue()
  const wrapper = mount(component, { global, attachTo: frame.firstElementChild! })
  const screen = new DOMWrapper(frame)
  const pass = (ms = 0) => vi.advanceTimersByTimeAsync(ms)
  await pass()

  /** Taps the last button with each text: a sheet's, if one is open. */
  async function tap(...texts: string[]) {
    for (const text of texts) {
      const buttons = screen.findAll('button').filter(({ element }) => !element.closest('[inert="true"], [inert=""]'))
      await buttons.findLast(one => one.text().includes(text))!.trigger('click')
      await pass(200)
    }
  }
  return { wrapper, screen, post, toast, pass, tap }
}

const EDIT = 'edit?zoneId=451&skillsrvSrvtypeId=1'

test.each<[string, Component, Record<string, unknown>?]>([
  ['front', Front],
  ['checkMold?zoneId=451', CheckMold],
  ['index', MyServices],
  [EDIT, Edit],
  [EDIT, Edit, { getTags: [], getSkillsrvDetail: { srvName: '没有表单' } }],
])('%s offers a retry after a reply without its data', async (address, component, replies) => {
  const { screen } = await openService(component, address, replies)
  expect(screen.text()).toContain('点击重试')
})

test("a service under review can't be edited, and its switch moves only with the server", async () => {
  const service = { code: '6101', skillsrvZoneId: '451', srvTypeId: '1', zoneName: '星穹旅团', isOrder: true }
  const replies = { getSkillsrvSrvtypes: [], listSkillsrvList: [{ ...service, auditStatus: 'PENDING' }] }
  const { screen, post, toast, pass, tap } = await openService(MyServices, 'index', replies)
  const navigateTo = vi.spyOn(router, 'navigateTo').mockImplementation(() => {})
  const turn = () => screen.get('[role=switch]').trigger('click')

  await tap('审核中')
  expect(toast).toHaveBeenLastCalledWith('当前服务信息正在审核中')
  post.mockRejectedValueOnce({ code: 'device_no_network' })
  await turn()
  await pass()
  expect(screen.text()).toContain('正在接单')

  replies.listSkillsrvList = [{ ...service, auditStatus: 'REJECT', isOrder: false }]
  await Promise.all([turn(), turn()])
  await pass()
  expect(post).toHaveBeenCalledTimes(2)
  expect(post).toHaveBeenLastCalledWith('/skillsrv/updateSkillsrvIsOrder', { code: '6101', isOrder: false })
  expect(toast).toHaveBeenLastCalledWith('已关闭接单')
  expect(screen.text()).toContain('暂不接单')

  await tap('审核未通过')
  expect(navigateTo).toHaveBeenCalledExactlyOnceWith(`/pagesMy/service/${EDIT}`)
})

test('a rejected service is corrected, survives a refusal and is sent with an answer for each field', async () => {
  const field = { fieldName: '', fieldDesc: '', isRequired: false }
  const options = [{ label: '一区' }, { label: '二区' }]
  const rejected: SkillsrvEditDetail = {
    rejectReason: '封面图不符合要求',
    srvName: '车队',
    cover: 'a.png',
    tags: '停用的标签',
    autoReceiveMessage: '马上到',
    orderWeekdayStr: '6',
    orderStartDtStr: '09:00:00',
    orderEndDtStr: '18:00:00',
    skillsrvPropJson: {
      skillsrvInfo: [
        { ...field, id: 1, fieldType: 'voice', value: 'old.mp3', voiceSeconds: 6 },
        { ...field, id: 2, fieldType: 'voice' },
        { ...field, id: 3, fieldType: 'radio', options, value: '二区' },
        { ...field, id: 4, fieldType: 'radio', options, value: '' },
      ],
      priceRuleInfo: [{ id: 1, fieldName: '局', min: 5, max: 100, isRequired: true, value: '20' }],
    },
  }
  const replies = { getTags: ['秒回', '会指挥', '心态好'], getSkillsrvDetail: rejected, about: { content: '规则' } }
  const { wrapper, screen, post, toast, pass, tap } = await openService(Edit, EDIT, replies)
  async function send() {
    await tap('确定')
    await pass(5000)
    await tap('同意并继续')
  }

  expect(screen.text()).toContain('封面图不符合要求')
  await tap('我知道了', '秒回', '会指挥', '心态好')
  await tap('二区', '确定', '请选择', '确定')
  await tap('时间段', '六', '确定')
  wrapper.findAllComponents(RecordAudio)[1]!.vm.$emit('backUrl', { value: 'new.mp3', voiceSeconds: 4 })

  const price = screen.get('[inputmode=decimal]')
  await price.setValue('500')
  await tap('确定')
  expect(toast.mock.calls).toEqual([['局价格不得大于100'], ['局价格不能为空']])
  await price.setValue('31')

  post.mockRejectedValueOnce({ code: 'skillsrv.getSkillsrvDetailForPersonalCenterSkillsrvList.noPro' })
  await send()
  await tap('稍后再说')
  await send()
  expect(post).toHaveBeenCalledTimes(2)
  expect(post.mock.lastCall?.[1]).toMatchObject({
    tags: '停用的标签,秒回,会指挥',
    orderWeekdayStr: '6',
    orderEndDtStr: '18:00:00',
    propJsonData: {
      priceRuleInfo: [{ value: '31' }],
      skillsrvInfo: [
        { value: 'old.mp3', voiceSeconds: 6 },
        { value: 'new.mp3', voiceSeconds: 4 },
        { value: '二区' },
        { value: '一区' },
      ],
    },
  })
})
