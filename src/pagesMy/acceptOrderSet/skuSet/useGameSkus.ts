import { computed, shallowRef } from 'vue'
import type { C2cGameSkuData } from '@/api/c2cSrvconf'
import { useResource } from '@/composables/useResource'
import { http } from '@/utils/network/http'
import { enabledSettings, withoutEditMarks, type Offer } from './skuOffer'
import { formOf, withCurrentPrices } from './skuPrices'

/** What the seller has set, without what the server adds to it. */
const choicesIn = (offer: Offer) =>
  JSON.stringify(enabledSettings(offer).map(setting => [String(setting.skuTemplateId), formOf(setting)]))

/** A game's offer as the server has it, under the changes that haven't been submitted. */
export function useGameSkus(gameId: string, isUpdate: boolean) {
  function delUpdateBubble() {
    // A tip that stays does no harm.
    http.post('/c2c/srvconf/delUpdateTips/:gameId', { gameId }, { showToast: false }).catch(() => {})
  }
  const getData = () => (gameId ? http.get('/c2c/srvconf/skuListOfGame/:gameId', { gameId }) : Promise.resolve({}))
  const gameSkuData = useResource<C2cGameSkuData>(getData, {
    onLoaded: data => data && isUpdate && delUpdateBubble(),
  })

  // Kept apart, so that a late response can't overwrite it.
  const draft = shallowRef<Offer>()
  const skuList = computed({
    get: () => draft.value ?? gameSkuData.data?.skuTemplateList?.map(withCurrentPrices) ?? [],
    set: (offer: Offer) => (draft.value = offer),
  })
  const settings = computed(() => enabledSettings(skuList.value))

  function refreshUnlessChanged() {
    if (!draft.value) void gameSkuData.refresh()
  }

  async function save() {
    await http.post('/c2c/srvconf/saveSkus', { gameId, skuList: settings.value })
    gameSkuData.patch({ skuTemplateList: withoutEditMarks(skuList.value) })
    draft.value = undefined
  }

  /** Drops the changes if the server has them: they may have been saved although no answer said so. */
  async function dropIfSaved() {
    await gameSkuData.refresh()
    const saved = gameSkuData.data?.skuTemplateList
    if (saved && choicesIn(saved) === choicesIn(skuList.value)) draft.value = undefined
  }

  return { gameSkuData, skuList, settings, refreshUnlessChanged, save, dropIfSaved }
}
