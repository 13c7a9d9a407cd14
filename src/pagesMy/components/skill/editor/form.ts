import type { SkillsrvApply, SkillsrvEditDetail, SkillsrvPriceRule } from '@/api/skillsrvApply'
import { splitList } from '@/utils/text'
import { isPeriod, WRONG_PERIOD, type Period } from './period'

export function toForm(detail: SkillsrvEditDetail) {
  const { skillsrvInfo = [], priceRuleInfo = [] } = detail.skillsrvPropJson ?? {}
  const period: Period = {
    orderWeekdayStr: detail.orderWeekdayStr ?? '',
    orderStartDtStr: detail.orderStartDtStr?.slice(0, 5) ?? '',
    orderEndDtStr: detail.orderEndDtStr?.slice(0, 5) ?? '',
  }
  return {
    srvName: detail.srvName ?? '',
    coverImg: detail.cover ?? '',
    tagCurrentList: splitList(detail.tags),
    automaticReply: detail.autoReceiveMessage ?? '',
    skillsrvInfo: skillsrvInfo.map(field => ({ ...field, value: field.value ?? '' })),
    priceRuleInfo: priceRuleInfo.map(rule => ({ ...rule, value: String(rule.value ?? '') })),
    period,
  }
}
export type SkillForm = ReturnType<typeof toForm>

/** Why a typed price can't stay. */
export function priceProblem({ fieldName, min, max, value }: SkillsrvPriceRule) {
  if (!value) return undefined
  if (!/^[1-9]\d*$/.test(value)) return '价格请输入整数~'
  if (Number(value) < min) return `${fieldName}价格不得小于${min}`
  if (Number(value) > max) return `${fieldName}价格不得大于${max}`
  return undefined
}

const isMissing = ({ isRequired, value }: { isRequired: boolean; value: string }) => isRequired && !value.trim()

/** The first thing that keeps the form from being sent. */
export function formProblem(form: SkillForm) {
  if (!form.srvName.trim()) return '请输入服务名称'
  if (!form.coverImg) return '请上传封面图'
  if (!form.tagCurrentList.length) return '请选择服务标签'
  if (!form.automaticReply.trim()) return '请填写自动回复'
  const field = form.skillsrvInfo.find(isMissing)
  if (field) return `${field.fieldName}不能为空`
  const rule = form.priceRuleInfo.find(isMissing)
  if (rule) return `${rule.fieldName}价格不能为空`
  return isPeriod(form.period) ? undefined : WRONG_PERIOD
}

export const toApply = (form: SkillForm, skillsrvZoneId: string, srvTypeId: string): SkillsrvApply => ({
  srvTypeId,
  skillsrvZoneId,
  srvName: form.srvName,
  autoReceiveMessage: form.automaticReply,
  cover: form.coverImg,
  tags: form.tagCurrentList.join(),
  orderWeekdayStr: form.period.orderWeekdayStr,
  orderStartDtStr: `${form.period.orderStartDtStr}:00`,
  orderEndDtStr: `${form.period.orderEndDtStr}:00`,
  propJsonData: {
    priceRuleInfo: form.priceRuleInfo.map(({ id, value }) => ({ id, value })),
    skillsrvInfo: form.skillsrvInfo.map(({ id, fieldType, value, voiceSeconds }) =>
      fieldType === 'voice' ? { id, value, voiceSeconds } : { id, value },
    ),
  },
})
