/*
 * Serves what buyers see of C2C SKUs: the games, one seller's SKU list and the preview before a
 * purchase. Both SKU routes apply the same on-sale test, so a SKU that has left the list can't be
 * previewed by its id either. The list prices each SKU for the current viewer, who may be signed
 * out.
 */
import type { C2cSkuApi } from '../../../src/api/c2cSku'
import { isOnSale } from '../../market/catalogue/skus'
import { ensure, purchaseNotice, questions } from '../../market/catalogue/texts'
import { notFound } from '../../reply'
import { serve } from '../../routes'
import { c2cGames, c2cSku } from './rows'

const RECOMMENDED_GAMERS = 8

/** The C2C services of a seller, as buyers see them. */
export default serve<C2cSkuApi>(({ world }) => {
  const { catalogue, gamers } = world

  // The SKU must be of this game and on sale at once; a newcomer whose SKUs of the game are all
  // off sale doesn't count.
  const newcomersOf = (gameId: string) =>
    [...catalogue.sellers.values()].filter(
      ({ isNewcomer, isC2cOpen, skus }) =>
        isNewcomer && isC2cOpen && skus.some(sku => sku.template.gameId === gameId && isOnSale(sku)),
    )

  return {
    'GET /c2c/games': { public: () => c2cGames(world) },
    'GET /c2c/sku/gamerSkuList/:gamerId': {
      public: ({ me, input }) => {
        // An unknown seller gives empty lists, not an error. The filter makes a new array, so
        // sorting leaves the seller's stored order alone. Ids are compared as text.
        const skus = (catalogue.sellers.get(input.text('gamerId'))?.skus ?? [])
          .filter(isOnSale)
          .sort((a, b) => a.template.skuTemplateId.localeCompare(b.template.skuTemplateId))
        // SKUs without a slot fall out here, and the rest go by slot number. They remain in skus
        // as well, so a recommended SKU is sent twice.
        const recommends = skus.filter(({ sort }) => sort).sort((a, b) => a.sort! - b.sort!)
        return {
          recommends: recommends.map(sku => c2cSku(world, sku, me?.gamerId)),
          skus: skus.map(sku => c2cSku(world, sku, me?.gamerId)),
          games: c2cGames(world)
            .filter(({ gameId }) => skus.some(({ template }) => template.gameId === gameId))
            .map(({ gameId, name }) => ({ gameId, name })),
        }
      },
    },
    'GET /c2c/sku/:skuId/preview': {
      public: ({ me, input }) => {
        const sku = catalogue.sellerSku(input.text('skuId'))
        // An unknown id and a SKU off sale get the same answer.
        if (!sku || !isOnSale(sku)) throw notFound('该服务已下架')
        // The SKU's seller and the viewer are removed before the cut, so they don't use up any of
        // the eight places.
        const recommendGamers = newcomersOf(sku.template.gameId)
          .filter(({ gamerId }) => gamerId !== sku.sellerId && gamerId !== me?.gamerId)
          .slice(0, RECOMMENDED_GAMERS)
          .map(({ gamerId }) => {
            // An absent cover becomes an empty text here; the avatar is not used in its place.
            const { coverImg = '', nickName } = gamers.get(gamerId)!
            return { gamerId, coverImg, nickName }
          })
        return { ...ensure, srvImg: sku.template.srvImg, purchaseNotice, questions, recommendGamers }
      },
    },
  }
})
