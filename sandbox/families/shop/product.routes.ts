import type { ProductApi } from '../../../src/api/product'
import { paged } from '../../paging'
import { mustExist } from '../../reply'
import { serve } from '../../routes'
import { mustGame } from '../../world/games'
import { createRandom } from '../../world/random'
import { categoryOf } from './goods'
import { orders, sorted, toDetail, toRow } from './rows'

export default serve<ProductApi>(({ world }) => {
  function productsOf(gameId: string) {
    mustGame(world, gameId)
    return world.shop.products.filter(product => product.gameId === gameId)
  }
  const mustProduct = (id: string) =>
    mustExist(
      world.shop.products.find(({ productId }) => productId === id),
      '商品不存在或已下架',
    )

  return {
    'POST /product/pageQueryProduct': {
      public({ input }) {
        const categoryId = input.text('categoryId')
        const orderBy = input.text('orderBy') ? input.oneOf('orderBy', orders) : 'recommend'
        const products = productsOf(input.must('gameId', '请选择游戏')).filter(
          product => !categoryId || categoryOf(product).categoryId === categoryId,
        )
        return paged(input, sorted(products, orderBy), 'productId', toRow)
      },
    },
    'GET /product/listQueryGameRecommendProduct/:gameId': {
      public: ({ input }) =>
        productsOf(input.must('gameId'))
          .filter(product => product.isRecommended)
          .map(toRow),
    },
    'GET /product/detail/:productId': {
      public: ({ input, me }) => toDetail(world, mustProduct(input.must('productId')), me),
    },
    'GET /product/listQueryRecommendProductRand5/:productId': {
      public({ input }) {
        const product = mustProduct(input.must('productId'))
        const others = productsOf(product.gameId).filter(one => one !== product)
        return createRandom(Number(product.productId)).some(others, 5).map(toRow)
      },
    },
  }
})
