import { storage } from '@shell/storage'
import type { AcceptOrderGame, AcceptOrderProduct, AcceptSelection } from '@/api/acceptOrder'

const HAS_VISITED = 'is_first_enter'

export const endFirstVisit = () => storage.set(HAS_VISITED, true)

export const productsOf = (game?: AcceptOrderGame) => game?.productInfos ?? []
export const chosenOf = (products: AcceptOrderProduct[]) => products.filter(({ isAccept }) => isAccept)
export const isAllChosen = (products: AcceptOrderProduct[]) =>
  products.length > 0 && products.every(({ isAccept }) => isAccept)

/** Ticks or clears some of a game's products, in place. The game counts as chosen while one of them is. */
export function choose(game: AcceptOrderGame, products: AcceptOrderProduct[], isAccept: boolean) {
  for (const product of products) product.isAccept = isAccept
  game.isAccept = chosenOf(productsOf(game)).length > 0
}

/** On the very first visit, a game that comes into view with nothing ticked gets everything ticked. */
export function isDefaultChooseAll(game: AcceptOrderGame | undefined, isAcceptOrder: boolean) {
  if (!game) return
  const products = productsOf(game)
  const fills = !storage.get(HAS_VISITED) && !isAcceptOrder && !chosenOf(products).length
  choose(game, fills ? products : [], true)
}

export const finalChoose = (games: AcceptOrderGame[]): AcceptSelection => ({
  acceptGames: games.filter(({ isAccept }) => isAccept).map(({ gameId }) => gameId),
  acceptProducts: chosenOf(games.flatMap(productsOf)).map(({ productId }) => productId),
})
