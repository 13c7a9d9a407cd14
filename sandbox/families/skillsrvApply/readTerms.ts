/*
 * Turns the form that a seller sends into the terms of an application, or throws a refusal with
 * the message to show. The form is read along the fields and price rules of the skill type, so
 * answers with other ids are ignored. Nothing is stored here, and the caller decides through
 * mustFile which files are acceptable.
 */
import type { SkillsrvApply, SkillsrvPriceRule, SkillsrvPropField } from '../../../src/api/skillsrvApply'
import type { Input } from '../../input'
import { limitedText, mustVoiceSeconds } from '../../limits'
import type { Terms } from '../../market/skillApplications/terms'
import { skillTags, type SkillType } from '../../market/skillApplications/types'
import { Refusal } from '../../reply'

type Answer = Input<SkillsrvApply['propJsonData']['skillsrvInfo'][number]>
/** Returns the key of a file that the caller may use, or refuses. */
type MustFile = (key: string, scene: string) => string

/**
 * Whole hours from 01 to 24. Midnight exists only as 24:00:00, the end of a day.
 */
const HOUR = /^(0[1-9]|1\d|2[0-4]):00:00$/
const wrong = (message: string) => new Refusal('param.error', message)

function readAnswer(
  field: SkillsrvPropField,
  answer: Answer | undefined,
  mustFile: MustFile,
): Terms['answers'][string] {
  const { fieldType, fieldName, isRequired, options } = field
  const value = answer?.text('value') ?? ''
  if (!value && isRequired) throw wrong(`${fieldName}不能为空`)
  // An optional field left blank is kept as an empty answer.
  if (!value) return { value }
  if (fieldType === 'img') return { value: mustFile(value, 'skillsrvimg') }
  // The length is checked before the file, so a clip of a wrong length gets the length message
  // even if its file is unusable too.
  if (fieldType === 'voice')
    return { voiceSeconds: mustVoiceSeconds(answer?.number('voiceSeconds')), value: mustFile(value, 'quest') }
  if (options && !options.some(({ label }) => label === value)) throw wrong(`请选择${fieldName}`)
  return { value: limitedText(value) }
}

/**
 * Returns no pair or one, so that flatMap leaves out optional rules without a price. A typed '15'
 * for rule '01' gives [['01', 15]].
 */
function readPrice({ id, fieldName, min, max, isRequired }: SkillsrvPriceRule, typed = ''): [string, number][] {
  if (!typed && isRequired) throw wrong(`${fieldName}价格不能为空`)
  if (!typed) return []
  // The digit test comes first because Number would also accept '1e2' or '12.5'.
  if (!/^\d+$/.test(typed) || Number(typed) < min || Number(typed) > max)
    throw wrong(`${fieldName}价格应为${min}至${max}的整数`)
  return [[String(id), Number(typed)]]
}

/** Checks an application against its type's form. */
export function readTerms(input: Input<SkillsrvApply>, type: SkillType, mustFile: MustFile): Terms {
  // Repeated tags count once towards the three.
  const tags = [...new Set(input.list('tags'))]
  if (!tags.length || tags.length > 3 || !tags.every(tag => skillTags.includes(tag)))
    throw wrong('请选择1至3个服务标签')

  // Filtering the fixed week sorts the days and drops repeats and unknown ones: 7, 6, 8 becomes
  // [6, 7].
  const weekdays = [1, 2, 3, 4, 5, 6, 7].filter(day => input.list('orderWeekdayStr').includes(String(day)))
  const [start, end] = [input.text('orderStartDtStr'), input.text('orderEndDtStr')]
  // Zero-padded hours compare correctly as text. A span over midnight, such as 22 to 02, is
  // refused.
  if (!weekdays.length || !HOUR.test(start) || !HOUR.test(end) || start >= end) throw wrong('请选择正确的时间段')

  // Ids are compared as text, since they may be numbers or strings.
  const sent = (list: keyof SkillsrvApply['propJsonData'], id: string | number): Answer | undefined =>
    input
      .record('propJsonData')
      ?.records(list)
      .find(answer => answer.text('id') === String(id))
  return {
    name: limitedText(input.must('srvName', '请输入服务名称'), 12),
    cover: mustFile(input.must('cover', '请上传封面图'), 'skillsrvimg'),
    tags,
    autoReply: limitedText(input.must('autoReceiveMessage', '请填写自动回复')),
    weekdays,
    hours: [start.slice(0, 5), end.slice(0, 5)],
    answers: Object.fromEntries(
      type.fields.map(field => [field.id, readAnswer(field, sent('skillsrvInfo', field.id), mustFile)]),
    ),
    prices: Object.fromEntries(
      type.priceRules.flatMap(rule => readPrice(rule, sent('priceRuleInfo', rule.id)?.text('value'))),
    ),
  }
}
