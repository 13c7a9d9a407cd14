import type { SkillService } from '../catalogue'
import { toCents, toCoins } from '../money'
import { FIELD, type SkillType } from './types'

/** A filled-in form. */
export interface Terms {
  name: string
  cover: string
  tags: string[]
  autoReply: string
  /** 1 is Monday. */
  weekdays: number[]
  /** "09:00" and "24:00". */
  hours: [start: string, end: string]
  /** By the id of the field. */
  answers: Record<string, { value: string; voiceSeconds?: number }>
  /** Whole coins, by the id of the price rule. */
  prices: Record<string, number>
}

/**
 * What buyers see of approved terms. A new price is a new spec, without a member price and with another id, so that an
 * order from a page that still shows the old price is refused.
 */
export function toListing(skillsrvId: string, type: SkillType, terms: Terms, listed?: SkillService) {
  const { answers, prices, hours, ...same } = terms
  const answer = (id: string | number) => answers[id]?.value ?? ''
  return {
    ...same,
    hours: hours.join('-'),
    description: answer(FIELD.description),
    detailImg: answer(FIELD.detailImg),
    subtitle: answer(FIELD.subtitle),
    properties: type.fields
      .filter(({ id }) => !Object.values(FIELD).includes(Number(id)) && answer(id))
      .map(({ id, fieldName }): [string, string] => [fieldName, answer(id)]),
    specs: type.priceRules.flatMap(({ id, fieldName }) => {
      const coins = prices[id]
      if (!coins) return []
      const spec = { id: `${skillsrvId}${id}${coins}`, fieldName, price: toCents(coins) }
      return listed?.specs.find(old => old.fieldName === fieldName && old.price === spec.price) ?? spec
    }),
  } satisfies Partial<SkillService>
}

/** The form that a seeded service would have come from. */
export function termsOf(service: SkillService, type: SkillType, cover: string): Terms {
  const { name, tags, autoReply, weekdays, description, detailImg, subtitle, specs } = service
  const [start = '', end = ''] = service.hours.split('-')
  const rows = new Map(service.properties)
  return {
    name,
    cover,
    tags,
    autoReply,
    weekdays,
    hours: [start, end],
    answers: {
      ...Object.fromEntries(type.fields.map(({ id, fieldName }) => [id, { value: rows.get(fieldName) ?? '' }])),
      [FIELD.description]: { value: description },
      [FIELD.detailImg]: { value: detailImg },
      [FIELD.subtitle]: { value: subtitle },
    },
    prices: Object.fromEntries(specs.map(({ id, price }) => [id.slice(-2), Math.round(toCoins(price))])),
  }
}
