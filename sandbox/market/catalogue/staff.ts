import type { Input } from '../../input'
import { mustExist } from '../../reply'
import type { Staff } from '../../staff'
import { mustBeAmount } from '../money'
import type { Catalogue } from '.'
import type { RateRange } from './records'
import { changeTemplate } from './settings'

const mustFind = <Row>(rows: Map<string, Row>, id: string) => mustExist(rows.get(id), `Nothing has the id "${id}"`)

const rangeFrom = (input: Input, name: string, [min, max]: RateRange): RateRange => [
  input.number(`${name}Min`) ?? min,
  input.number(`${name}Max`) ?? max,
]

/**
 *   /sandbox/staff/template/5101/change   any of `priceBase`, `customDiscountRateMin`, `customDiscountRateMax`,
 *                                         `firstOrderDiscountRateMin`, `firstOrderDiscountRateMax`
 *   /sandbox/staff/product/4101/takeDown  and /putBack
 */
export function registerStaff(staff: Staff, { templates, products, sellers }: Catalogue) {
  staff.register('template', {
    change(id, input) {
      const template = mustFind(templates, id)
      const priceBase = input.number('priceBase')
      const terms = {
        priceBase: priceBase === undefined ? template.priceBase : mustBeAmount(priceBase),
        customRates: rangeFrom(input, 'customDiscountRate', template.customRates),
        firstOrderRates: rangeFrom(input, 'firstOrderDiscountRate', template.firstOrderRates),
      }
      changeTemplate(template, terms, sellers.values())
    },
  })
  staff.register('product', {
    takeDown: id => void (mustFind(products, id).isTakenDown = true),
    putBack: id => void (mustFind(products, id).isTakenDown = false),
  })
}
