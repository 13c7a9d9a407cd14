import { computed, ref } from 'vue'
import { usePage, whenOnTop } from '@shell/pages'
import type { MvDefaultRoleInfo, MvGameRole } from '@/api/member'
import { useResource } from '@/composables/useResource'
import { router } from '@/utils/navigation/routerUtil'
import { http } from '@/utils/network/http'
import { gameListCache } from '@/utils/storage/gameListCache'
import { sameId } from '@/utils/sameId'
import { view } from '@/utils/ui/viewUtil'

interface Query {
  gameId?: string
  cardId?: string
  cardTierId?: string
}

/** The card and tier to be bought, and the game role that gets the gifts. */
export function useCardOrder({ gameId = '', cardId, cardTierId }: Query) {
  const page = usePage()
  const cards = useResource(() => http.get('/benefitCard/getCardsOfGame', { gameId, orderScene: true }), {
    onLoaded: getCardTierInfo,
  })
  const card = computed(() => cards.data?.find(one => sameId(one.cardId, cardId)))
  const tier = computed(() => card.value?.cardTiers?.find(one => sameId(one.cardTierId, cardTierId)))

  const game = ref<Pick<MvDefaultRoleInfo, 'gameLogo' | 'gameName'>>({})
  const chosen = ref<MvGameRole>()
  const role = computed<Partial<MvDefaultRoleInfo>>(() => {
    const saved = { ...game.value, ...card.value?.mvDefaultServerRole }
    return { ...saved, ...chosen.value, gameName: saved.gameName }
  })

  function getCardTierInfo() {
    if (tier.value) return card.value?.mvDefaultServerRole?.gameName ? undefined : void getMvUserDefaultInfo()
    const title = `未找到对应的权益卡${card.value ? '档位' : ''}信息，请返回重试`
    void view.showToast({ title, position: 'bottom' })
    const success = () => whenOnTop(page, router.goBack)
    view.showDialog({ content: '页面信息有误，请返回重试', confirmText: '返回', success })
  }
  const getMvUserDefaultInfo = () =>
    gameListCache.syncGame(gameId, ({ logo, name }) => (game.value = { gameLogo: logo, gameName: name }))

  return { cards, card, tier, role, chosen }
}

/** The role as the server stores it with the order: field by field, without the picture. */
export const toInputJson = ({ gameLogo: _, ...role }: Partial<MvDefaultRoleInfo>) =>
  Object.entries(role).map(([code, value]) => ({ code, value }))
