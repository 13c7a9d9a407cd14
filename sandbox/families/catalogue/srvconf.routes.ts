/*
 * Lets a seller configure C2C SKUs per game and shows the current settings. Templates say what can
 * be offered and within which rates, and a seller's SKU holds the choices made for one template.
 * Reads join the two into configs with computed prices. A save is read and checked into settings
 * first, then handed to saveSkus as the game's complete new set. Tips about outdated settings are
 * listed and dismissed separately.
 */
import Big from 'big.js'
import type { C2cSkuConfig, C2cSkuTemplate, C2cSrvconfApi } from '../../../src/api/c2cSrvconf'
import type { Input } from '../../input'
import type { SellerSku, Template } from '../../market/catalogue'
import { dropTips, saveSkus, skusOfGame, type SkuSetting } from '../../market/catalogue/settings'
import { isCustomRateOut, isFirstOrderRateOut, isOutdated } from '../../market/catalogue/skus'
import { skuIntros } from '../../market/catalogue/texts'
import { toCoins } from '../../market/money'
import { Refusal } from '../../reply'
import { serve } from '../../routes'
import type { Gamer } from '../../world'
import { c2cGames } from './rows'

function toConfig(sku: SellerSku): C2cSkuConfig {
  // An absent first-order rate counts as 100, so the price is then the full base. With a base of
  // 12.5 coins and a rate of 85, 12.5 times 85 over 100 gives 10.625. Big does this in decimals,
  // free of binary rounding.
  const { template, isEnable, customDiscountRate, isUseFirstOrderDiscount, firstOrderDiscountRate, sort } = sku
  // Sellers see all decimals; only what buyers pay is cut to hundredths.
  const exactPrice = (rate = 100) => Big(toCoins(template.priceBase)).times(rate).div(100).toNumber()
  // The order of the spread matters: a field in changes replaces one of the same name above it,
  // while the two range flags below are computed at each read and win over it.
  return {
    skuTemplateId: template.skuTemplateId,
    isEnable,
    customDiscountRate,
    price: exactPrice(customDiscountRate),
    isUseFirstOrderDiscount,
    firstOrderDiscountRate: firstOrderDiscountRate ?? '',
    firstOrderPrice: exactPrice(firstOrderDiscountRate),
    isRecommend: !!sort,
    sort: sort ?? '',
    priceLevel: template.priceLevel,
    ...sku.changes,
    customDiscountRateIsOut: isCustomRateOut(sku),
    firstOrderDiscountRateIsOut: isFirstOrderRateOut(sku),
  }
}

/**
 * A SKU that is switched off still brings its config along, so the seller finds the old rates
 * again. A template never configured has isEnable false and no config.
 */
const toTemplate = (template: Template, sku?: SellerSku): C2cSkuTemplate => ({
  skuTemplateId: template.skuTemplateId,
  name: template.name,
  srvImg: template.srvImg,
  priceBase: toCoins(template.priceBase),
  priceLevel: template.priceLevel,
  isEnable: !!sku?.isEnable,
  customDiscountRateMin: template.customRates[0],
  customDiscountRateMax: template.customRates[1],
  firstOrderDiscountRateMin: template.firstOrderRates[0],
  firstOrderDiscountRateMax: template.firstOrderRates[1],
  srvC2cSku: sku && toConfig(sku),
})

/** The prices that the app sends are ignored: they follow from the rates. */
function readSetting(config: Input<C2cSkuConfig>, templates: Template[]): SkuSetting {
  // The search covers the templates of the chosen game only, so one from another game is refused
  // like an unknown id.
  const template = templates.find(({ skuTemplateId }) => skuTemplateId === config.text('skuTemplateId'))
  if (!template) throw new Refusal('param.error', '该游戏下没有这项服务')
  // The app's isEnable is not read: being in the list is what enables a SKU. A slot is ignored
  // unless the SKU is recommended, and a recommended one without a slot gets 0, not undefined, so
  // it can't pass for one that isn't recommended.
  return {
    template,
    customDiscountRate: config.number('customDiscountRate') ?? 0,
    isUseFirstOrderDiscount: config.flag('isUseFirstOrderDiscount'),
    firstOrderDiscountRate: config.number('firstOrderDiscountRate'),
    sort: config.flag('isRecommend') ? (config.number('sort') ?? 0) : undefined,
  }
}

/** A seller's own C2C offer. */
export default serve<C2cSrvconfApi>(({ world }) => {
  // The map lookup serves routes that also answer gamers who don't sell, and mustSeller those that
  // need a seller.
  const { sellers, templates, mustSeller } = world.catalogue

  const templatesOf = (gameId: string) => [...templates.values()].filter(template => template.gameId === gameId)
  // A gamer who isn't a seller simply has no SKUs here, so the overview works for them too.
  function enabledSkus(me: Gamer, gameId: string) {
    const seller = sellers.get(me.gamerId)
    return seller ? skusOfGame(seller, gameId).filter(({ isEnable }) => isEnable) : []
  }

  return {
    'GET /c2c/srvconf/allGames': () => c2cGames(world),
    'GET /c2c/srvconf/gamerSkus': ({ me }) => {
      const seller = sellers.get(me.gamerId)
      // Counts are made for each game, then games without an enabled SKU are filtered out of the
      // answer. One outdated SKU is enough to flag its game.
      const games = c2cGames(world).map(game => {
        const skus = enabledSkus(me, game.gameId)
        return {
          ...game,
          confSkuNum: skus.length,
          skuTemplateNum: templatesOf(game.gameId).length,
          isConfOut: skus.some(isOutdated),
          skuList: skus.map(({ template: { name } }) => ({ name })),
        }
      })
      return {
        confSkuList: games.filter(({ confSkuNum }) => confSkuNum),
        tipsList: seller?.tips.map(({ text }) => text) ?? [],
        isJoinedDiscountActivity: !!seller?.isJoinedDiscountActivity,
      }
    },
    'GET /c2c/srvconf/skuListOfGame/:gameId': ({ me, input }) => {
      // All SKUs are needed here, disabled ones included, because the template list shows their
      // stored settings; the count and the slots use the enabled ones.
      const { skus } = mustSeller(me.gamerId)
      const offered = templatesOf(input.text('gameId'))
      const enabled = enabledSkus(me, input.text('gameId'))
      // A SKU is matched by template identity, not by id, so it has to hold the very object that
      // the catalogue holds. A template replaced by a copy would look unconfigured.
      return {
        confSkuNum: enabled.length,
        skuTemplateNum: offered.length,
        skuTemplateList: offered.map(template =>
          toTemplate(
            template,
            skus.find(sku => sku.template === template),
          ),
        ),
        recommendSkuList: enabled
          .flatMap(({ template: { skuTemplateId, name }, sort }) => (sort ? { skuTemplateId, name, sort } : []))
          .sort((a, b) => a.sort - b.sort),
      }
    },
    'POST /c2c/srvconf/saveSkus': ({ me, input }) => {
      const seller = mustSeller(me.gamerId)
      const gameId = input.must('gameId')
      // Without templates there is nothing to save, so an unknown game is refused before the list
      // is read.
      const offered = templatesOf(gameId)
      if (!offered.length) throw new Refusal('param.error', '该游戏暂未开放服务')
      // A list that can't be read must not pass for an empty one, which disables everything.
      const configs = input.records('skuList')
      // The raw value is compared with the records read from it. For ['5102'] one entry faces no
      // record, so the save is refused, while a real empty array passes and switches the game's
      // SKUs off.
      const { skuList } = input.all
      if (!Array.isArray(skuList) || skuList.length > configs.length)
        throw new Refusal('param.error', '服务配置无法识别')
      // The settings are all built before saveSkus is called, so one unknown template stops the
      // save with nothing changed.
      saveSkus(
        seller,
        gameId,
        configs.map(config => readSetting(config, offered)),
      )
    },
    'POST /c2c/srvconf/changeGamerJoinedDiscountActivity': ({ me, input }) => {
      const seller = mustSeller(me.gamerId)
      // Read raw so that a missing value or a text such as 'true' is refused, not taken for a
      // choice.
      const isJoined = input.all.isJoinedDiscountActivity
      if (typeof isJoined !== 'boolean') throw new Refusal('param.error', '请选择是否参与折扣活动')
      // Search by coupon lists only sellers with this set, so turning it off removes the seller
      // from those results.
      seller.isJoinedDiscountActivity = isJoined
    },
    'POST /c2c/srvconf/delUpdateTips/:gameId': ({ me, input }) =>
      dropTips(mustSeller(me.gamerId), input.text('gameId')),
    'POST /c2c/srvconf/closeUpdateTips': ({ me }) => {
      // Clears the tips of all games at once. The outdated flags stay, as they are computed from
      // the SKUs.
      mustSeller(me.gamerId).tips = []
    },
    'GET /c2c/sku/intro/:kind': ({ input }) => skuIntros[input.oneOf('kind', ['firstOrder', 'recommend'])],
  }
})
