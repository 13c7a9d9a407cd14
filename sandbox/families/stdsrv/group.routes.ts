/*
 * Translates HTTP calls about a service group into calls on `world.stdsrv`, which holds the groups
 * and decides what is allowed. Most handlers spread `who(call)`, the group's id and the caller's,
 * into one method there and pass on its result. The handlers add what belongs to the wire: marks
 * as strings, times in seconds or minutes, and checks on input. The pre-checks let an app learn of
 * a refusal or a waiting time before it sends the action itself.
 */
import type { StdsrvGroupApi } from '../../../src/api/stdsrvGroup'
import { MINUTE, SECOND } from '../../clock'
import { limitedText } from '../../limits'
import { MAX_REPLACEMENTS, REPLACEMENT_COOLDOWN, REPORT_DELAY, RESPONSE_TIME } from '../../market/stdsrv/rules'
import { Refusal } from '../../reply'
import { serve, type Call } from '../../routes'
import { toBizInfo } from './bizInfo'
import { tipOffNotes } from './tipOff'
import { mustRole } from './gameAccount.routes'

const replacementReasons = ['vez回复太慢', 'vez水平不符合预期', 'vez态度不好', '想换一位试试', '其他']

/** The group that a call is about, and who calls. */
const who = ({ me, input }: Call<{ imGroupId: unknown }>) => [input.must('imGroupId'), me.gamerId] as const

/** What members read and do in a service group. */
export default serve<StdsrvGroupApi>(({ world }) => {
  const { stdsrv } = world
  return {
    'POST /stdsrv/order/createConsulting': ({ me, input }) =>
      stdsrv.consult(me.gamerId, input.must('productId')).imGroupId,
    'GET /stdsrv/order/getBizInfoForSession/:imGroupId': call => {
      // `enter` yields the group along with the side on which the caller stands, and that side
      // decides what the reply shows.
      const { group, side } = stdsrv.groups.enter(...who(call))
      return toBizInfo(world, group, side)
    },
    'GET /stdsrv/order/heart/:imGroupId': call => String(stdsrv.heartbeat(...who(call)).mark),
    'GET /stdsrv/order/getLastUpdate/:imGroupId': call => String(stdsrv.groups.enter(...who(call)).group.mark),
    'POST /stdsrv/order/recordSendMsg/:imGroupId': call => stdsrv.recordMessage(...who(call)),
    'POST /stdsrv/order/sendGameAccount': call => {
      const { group } = stdsrv.groups.enter(...who(call))
      // The role has to belong to the caller and to the game of this product. Both are checked
      // before `sendRole`, so a refused role never reaches the group.
      const role = mustRole(world, call.me.gamerId, call.input.must('gameAccountId'))
      if (role.gameId !== group.product.gameId) throw new Refusal('param.error', '该角色不属于本次服务的游戏')
      stdsrv.sendRole(...who(call), role)
    },
    'POST /stdsrv/order/callKf/:imGroupId': call => stdsrv.callAgent(...who(call)),

    'POST /stdsrv/order/qvpStartService/:imGroupId': call => stdsrv.start(...who(call)),
    'POST /stdsrv/order/finishOrder/:imGroupId': call => stdsrv.finish(...who(call)),

    'GET /stdsrv/order/getReplaceGamerReasonList': () => replacementReasons,
    'GET /stdsrv/order/changeQvpPreCheck/:imGroupId': call => {
      // Refusals come out of `checkReplacement`. A cooldown still running is not read from it but
      // reported as `changeQvpRemainSec`, next to the replacements left: the maximum less those
      // already in `replacedAt`.
      const group = stdsrv.checkReplacement(...who(call), 'changeQvp')
      const minutes = REPLACEMENT_COOLDOWN / MINUTE
      return {
        changeQvpRemainSec: stdsrv.cooldownOf(group),
        maxChangeTimes: MAX_REPLACEMENTS,
        remainTimes: MAX_REPLACEMENTS - group.replacedAt.length,
        changeQvpCdMin: minutes,
        changeQvpCdTips: `替换vez后【${minutes}分钟】内不能再次替换，先和新的vez聊聊吧`,
      }
    },
    'POST /stdsrv/order/changeQvp': call =>
      stdsrv.changeGamer(
        ...who(call),
        call.input.list('changeGamerIdList'),
        limitedText(call.input.text('changeReason')),
      ),
    'GET /stdsrv/order/serviceAppealPreCheck/:imGroupId': call => {
      // The braces drop the result, so the app learns only whether the check passed.
      stdsrv.checkReplacement(...who(call), 'serviceAppeal')
    },
    'POST /stdsrv/order/serviceAppeal/:imGroupId': call => stdsrv.appealService(...who(call)),

    'GET /stdsrv/order/reportCustomerAbnormalPreCheck/:imGroupId': call => {
      // `served` is the time of service so far. After 5 minutes and 7.9 seconds the text says
      // 5分7秒, as both parts are rounded down, while `canReport` compares the exact time.
      const served = stdsrv.checkReport(...who(call))
      return {
        reportCustomerAbnormalDelayTimeMinute: REPORT_DELAY / MINUTE,
        currenDtStr: `已服务${Math.floor(served / MINUTE)}分${Math.floor((served % MINUTE) / SECOND)}秒`,
        canReport: served >= REPORT_DELAY,
      }
    },
    'POST /stdsrv/order/reportCustomerAbnormal/:imGroupId': call => {
      // The report comes first, since it may be refused. The reply then tells the app how many
      // seconds the other side has to respond.
      stdsrv.report(...who(call))
      return RESPONSE_TIME / SECOND
    },
    'POST /stdsrv/order/echoForAbnormal/:imGroupId': call => stdsrv.echo(...who(call)),
    'POST /stdsrv/order/qvpExitForAbnormal/:imGroupId': call => stdsrv.exit(...who(call)),
    'POST /stdsrv/order/continueOrderForAbnormal': call => stdsrv.continueOrder(...who(call), tipOffNotes(call.input)),
    'POST /stdsrv/order/rejectCancel/:imGroupId': call => stdsrv.rejectCancel(...who(call)),
  }
})
