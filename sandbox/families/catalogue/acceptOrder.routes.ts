/*
 * Serves the settings with which a seller opens or closes two kinds of orders: C2C, and dispatch
 * of standard products. The flags live on the seller record itself, so handlers read and change
 * that shared object directly. Opening passes through mustBeReady, and for dispatch also through
 * openDispatch, while closing needs no more than being a seller. The queries that use sellers.get
 * fall back to "off" for other gamers instead of refusing.
 */
import type { AcceptOrderApi, AcceptOrderGame } from '../../../src/api/acceptOrder'
import type { Seller } from '../../market/catalogue'
import { hasCompleteProfile } from '../../market/catalogue/profile'
import { poster } from '../../market/catalogue/seeds/pictures'
import { notFound, Refusal } from '../../reply'
import { serve } from '../../routes'
import type { Gamer } from '../../world'

/** A seller's two switches. Whoever is no seller reads them as off. */
export default serve<AcceptOrderApi>(({ world }) => {
  const { catalogue, games } = world
  const { sellers, products, hooks, mustSeller } = catalogue

  // Returns the seller so that callers can chain on it. The checks run in a fixed order, and the
  // first that fails decides which refusal the client gets: no seller, then incomplete profile,
  // then a contract to be signed again.
  function mustBeReady(me: Gamer) {
    const seller = mustSeller(me.gamerId)
    if (!hasCompleteProfile(me))
      throw new Refusal('stdsrv.start_accepting_order.profile_is_missing', '请先完善个人资料')
    if (seller.contract === 'NEED_RESIGN') throw new Refusal('esign.need_resign', '权益合同已更新,请重新签约')
    return seller
  }

  // Validates everything before it writes, so a refused call leaves the earlier selection and the
  // switch as they were.
  function openDispatch(seller: Seller, productIds: string[]) {
    if (!productIds.length) throw new Refusal('param.error', '请先选择要接单的服务')
    if (!productIds.every(id => seller.scopeProductIds.includes(id)))
      throw new Refusal('param.error', '所选服务不在你的接单范围内')
    // The Set drops repeated ids. The hook runs after the assignment, so whatever it triggers
    // already sees the seller as open.
    Object.assign(seller, { productIds: [...new Set(productIds)], isDispatchOpen: true })
    hooks.onDispatchOpened()
  }

  // Groups the products a seller may offer by game, in the order of the games map. Games without a
  // product in scope are left out by the empty array that flatMap swallows.
  function scopeOf({ scopeProductIds, productIds }: Seller): AcceptOrderGame[] {
    // Each id in the scope must exist in products, as the filter destructures the result. Products
    // taken down are hidden here, but their ids stay in the seller's scope.
    const scope = scopeProductIds.map(id => products.get(id)!).filter(({ isTakenDown }) => !isTakenDown)
    return [...games.values()].flatMap(({ gameId, name: gameName, logo: gameLogo }) => {
      const ofGame = scope.filter(product => product.gameId === gameId)
      if (!ofGame.length) return []
      const productInfos = ofGame.map(({ productId, name }) => ({
        productId,
        productName: name,
        isAccept: productIds.includes(productId),
      }))
      const isAccept = productInfos.some(product => product.isAccept)
      // Counts distinct zones, not products: three products in two zones give 2.
      const productNum = new Set(ofGame.map(({ zoneId }) => zoneId)).size
      return { gameId, gameName, gameLogo, isAccept, productNum, productInfos }
    })
  }

  return {
    'GET /stzAvuze/srvconf/tab/visible': ({ me }) => {
      // The C2C tab shows for each seller, the B2C tab just for those with at least one product in
      // scope.
      const seller = sellers.get(me.gamerId)
      return {
        showC2C: { isShow: !!seller, isOpen: !!seller?.isC2cOpen },
        showB2C: { isShow: !!seller?.scopeProductIds.length, isOpen: !!seller?.isDispatchOpen },
      }
    },
    'GET /stzAvuze/srvconf/acceptInfo': ({ me }) => {
      const seller = sellers.get(me.gamerId)
      return { b2cIsAccept: !!seller?.isDispatchOpen, c2cIsAccept: !!seller?.isC2cOpen }
    },
    'POST /stdsrv/acceptOrder/openC2c': ({ me }) => {
      mustBeReady(me).isC2cOpen = true
    },
    'POST /stdsrv/acceptOrder/closeC2c': ({ me }) => {
      mustSeller(me.gamerId).isC2cOpen = false
    },

    'GET /stdsrv/acceptOrder/getAcceptOrderConfigDetail': ({ me }) => {
      // Someone who is no seller gets the intro and an empty list of games.
      const seller = sellers.get(me.gamerId)
      return {
        isAcceptOrder: !!seller?.isDispatchOpen,
        isShowIntro: !seller?.hasReadIntro,
        acceptOrderGames: seller ? scopeOf(seller) : [],
      }
    },
    'GET /stdsrv/acceptOrder/getAcceptOrderConfigByGameId/:gameId': ({ me, input }) => {
      // Searches the same list the overview page uses, so a game whose products were all taken
      // down is refused like one outside the scope.
      const game = scopeOf(mustSeller(me.gamerId)).find(({ gameId }) => gameId === input.text('gameId'))
      if (!game) throw notFound('该游戏不在你的接单范围内')
      return game
    },
    'GET /stdsrv/acceptOrder/getAcceptingOrderIntro': () => ({ introImg: poster('sellerGuide'), availableNextTime: 3 }),
    'POST /stdsrv/acceptOrder/closeShowIntro': ({ me }) => {
      mustSeller(me.gamerId).hasReadIntro = true
    },
    'POST /stdsrv/acceptOrder/configureAcceptingOrders': ({ me, input }) =>
      openDispatch(mustBeReady(me), input.list('acceptProducts')),
    'POST /stdsrv/acceptOrder/startAcceptingOrders': ({ me }) => {
      // Reopens with the products saved last; stopping clears the switch but keeps them. A seller
      // who has never chosen any is refused by openDispatch for the empty list.
      const seller = mustBeReady(me)
      openDispatch(seller, seller.productIds)
    },
    'POST /stdsrv/acceptOrder/stopAcceptingOrders': ({ me }) => {
      mustSeller(me.gamerId).isDispatchOpen = false
    },
    'POST /stdsrv/acceptOrder/:gamerId/acceptOrderStatus': ({ input }) => {
      // Asks about the gamer in the path, not the caller. An open switch is not enough: a seller
      // whom the hook reports as exclusive reads as not accepting.
      const gamerId = input.text('gamerId')
      return !!sellers.get(gamerId)?.isDispatchOpen && !hooks.isExclusive(gamerId)
    },
  }
})
