import type { ProductApi, ShopProduct } from '../../../src/api/product'
import { toCoins } from '../../market/money'
import { paged } from '../../paging'
import { serve } from '../../routes'
import { mustGame } from '../../world/games'
import type { Product } from './shop.area'

const toRow = ({ productId, name, faceImg, price }: Product): ShopProduct => ({
  productId,
  name,
  faceImg,
  price: toCoins(price),
})

export default serve<ProductApi>(({ world }) => {
  function productsOf(gameId: string) {
    mustGame(world, gameId)
    return world.shop.products.filter(product => product.gameId === gameId)
  }

  return {
    'POST /product/pageQueryProduct': {
      public: ({ input }) => paged(input, productsOf(input.must('gameId', '请选择游戏')), 'productId', toRow),
    },
    'GET /product/listQueryGameRecommendProduct/:gameId': {
      public: ({ input }) =>
        productsOf(input.must('gameId'))
          .filter(product => product.isRecommended)
          .map(toRow),
    },
  }
})
