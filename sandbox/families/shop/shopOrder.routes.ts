import type { ShopOrderApi } from '../../../src/api/shopOrder'
import { serve } from '../../routes'
import { mustOrderLines, toPriceCalc } from './pricing'

export default serve<ShopOrderApi>(({ world }) => ({
  'POST /shopOrder/calcPrice': ({ me, input }) =>
    toPriceCalc(world, me, mustOrderLines(world, input.records('products'))),
}))
