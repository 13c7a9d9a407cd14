import type { AuthApplyApi } from '../../../src/api/authApply'
import type { EsignApi } from '../../../src/api/esign'
import type { Input } from '../../input'
import { limitedText } from '../../limits'
import { forms, isForContract, type Form } from '../../market/contracts/forms'
import { mustExist, Refusal } from '../../reply'
import { serve } from '../../routes'
import { clubSite } from '../club/clubSite.service'
import { askedItems, toIdentityStatus } from './rows'

const byName = (items: Input<{ name: string; value?: string }>[]) =>
  new Map(items.map(item => [item.text('name'), item.text('value')]))

const gameIdsOf = (scene: string) => forms.flatMap(form => (form.scene === scene && form.gameId) || [])

const mustForm = (gameId: string, fits: (form: Form) => boolean) =>
  mustExist(
    forms.find(form => (form.gameId ?? '') === gameId && fits(form)),
    '申请表不存在',
  )

/** From player to contracted gamer: applications and the electronic signature. */
export default serve<AuthApplyApi & EsignApi>(({ world }) => {
  const { applications, signings } = world.contracts
  return {
    'GET /authApply/getGamerIdentityStatus': ({ me, header }) => ({
      ...toIdentityStatus(world, me),
      dwJoinClubUrl: clubSite(header),
    }),

    'POST /authApply/getAuthFormGames': ({ input }) =>
      gameIdsOf(input.must('scene')).map(gameId => {
        const { name, logo } = world.games.get(gameId)!
        return { gameId, name, logo }
      }),

    'POST /authApply/getApplyAuthForm': ({ me, input, header }) => {
      const form = mustForm(input.text('gameId'), ({ scene }) => scene === input.text('scene'))
      const earlier = applications.latest.get(me.gamerId)
      const answers = earlier?.form === form ? earlier.answers : undefined
      return {
        formId: form.formId,
        authFormConfigJsonValues: form.items.map(item => ({ ...item, value: answers?.get(item.name) ?? '' })),
        dwJoinClubUrl: clubSite(header),
      }
    },

    'POST /authApply/applyAuthForm': ({ me, input }) => {
      const form = mustForm(input.text('gameId'), ({ formId }) => formId === input.number('formId'))
      if (isForContract(form)) signings.checkNotBarred(me.gamerId)
      applications.submit(me.gamerId, form, byName(input.records('itemList')))
    },

    // The read-only items are ignored: a contract is always made out to the account's verified name.
    'POST /esign/start': ({ me, input }) => {
      input.oneOf('templateCode', ['KTPROAGR'])
      const gameId = input.oneOf('gameId', gameIdsOf('GR_QY'), '该游戏暂不支持签约')
      const answers = byName(input.records('formList'))
      for (const { name, maxLength } of askedItems)
        if (!limitedText(answers.get(name) ?? '', maxLength)) throw new Refusal('param.error', `请填写${name}`)
      signings.start(me.gamerId, gameId)
    },
  }
})
