import { randomUUID } from 'node:crypto'
import type { EsignStatus } from '../../../src/api/esign'
import { SECOND } from '../../clock'
import { mustExist, Refusal } from '../../reply'
import type { World } from '../../world'
import { proIdentityOf } from '../../world/proIdentity'
import { checkRealName } from '../eligibility'
import type { Applications } from './applications'
import { enrol } from './enrol'

export const PREPARATION = 2 * SECOND

/** A contract on its way through the signing service. */
interface Flow {
  /** Whoever knows it may sign, so only its gamer is told. */
  flowId: string
  gamerId: string
  gameId: string
  readyAt: number
  hasFailed?: boolean
}

interface SignedContract {
  /** On the resource host, which asks for no login: the key can't be guessed. */
  key: string
  gamerId: string
  /** Unknown for the seeded sellers. */
  gameId?: string
  signedAt: number
}

const refusal = (message: string) => new Refusal('esign.not_allowed', message)

/** The electronic contracts of individual gamers. */
export function createSignings(world: World, applications: Applications) {
  const { catalogue, clock, gamers } = world
  const flows = new Map<string, Flow>()
  const signed = new Map<string, SignedContract>()
  const barred = new Set<string>()

  function statusOf(gamerId: string): EsignStatus {
    const flow = flows.get(gamerId)
    if (flow?.hasFailed) return 'FAIL'
    if (flow) return clock.now() < flow.readyAt ? 'INIT' : 'PENDING'
    const seller = catalogue.sellers.get(gamerId)
    if (!seller) return 'INIT_START'
    return seller.contract === 'SIGNED' ? 'FINISH' : 'NEED_RESIGN'
  }

  function checkNotBarred(gamerId: string) {
    if (barred.has(gamerId)) throw refusal('您当前无法签署协议，如需了解详情，请联系客服')
  }

  const file = (contract: Omit<SignedContract, 'key'>) =>
    signed.set(contract.gamerId, { ...contract, key: `contracts/${randomUUID()}.pdf` })
  for (const gamerId of catalogue.sellers.keys()) file({ gamerId, signedAt: applications.proSince(gamerId) })

  return {
    signed,
    barred,
    checkNotBarred,

    /** A failure is reported once. The app offers no new start while it stands. */
    report(gamerId: string) {
      const report = { status: statusOf(gamerId), flowId: flows.get(gamerId)?.flowId }
      if (report.status === 'FAIL') flows.delete(gamerId)
      return report
    },
    start(gamerId: string, gameId: string) {
      if (proIdentityOf(world, gamers.get(gamerId)!).gamerType !== 'GR') throw refusal('请先解锁个人vazUZE身份')
      checkNotBarred(gamerId)
      checkRealName(world, gamerId)
      const status = statusOf(gamerId)
      if (status === 'FINISH') throw refusal('你已完成签约')
      if (status === 'INIT' || status === 'PENDING') throw refusal('已有一份合同等待签署')
      flows.set(gamerId, { flowId: randomUUID(), gamerId, gameId, readyAt: clock.now() + PREPARATION })
    },
    /** The flow that waits for its signature. */
    mustPending: (flowId: string) =>
      mustExist(
        [...flows.values()].find(flow => flow.flowId === flowId && statusOf(flow.gamerId) === 'PENDING'),
        '合同不存在或已失效',
      ),
    sign({ gamerId, gameId }: Flow) {
      flows.delete(gamerId)
      file({ gamerId, gameId, signedAt: clock.now() })
      enrol(world, gamerId, gameId)
    },
    fail(flow: Flow) {
      flow.hasFailed = true
    },
    bar(gamerId: string) {
      barred.add(gamerId)
      flows.delete(gamerId)
    },
  }
}
export type Signings = ReturnType<typeof createSignings>
