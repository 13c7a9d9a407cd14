import type { FormStatus } from '../../../src/api/authApply'
import { DAY } from '../../clock'
import { Refusal } from '../../reply'
import type { World } from '../../world'
import { proIdentityOf } from '../../world/proIdentity'
import { checkRealName } from '../eligibility'
import { enrol } from './enrol'
import { checkedAnswer, isForContract, type Form } from './forms'

export interface Application {
  gamerId: string
  form: Form
  /** By the item's name. */
  answers: Map<string, string>
  status: FormStatus
  /** When it entered that status. */
  enteredAt: number
  failReason?: string
}

const refusal = (message: string) => new Refusal('authApply.not_allowed', message)

/** Applications for the PRO identity and for a team leader's contract. Only a gamer's latest one is kept. */
export function createApplications(world: World) {
  const { accounts, clock, gamers } = world
  const latest = new Map<string, Application>()
  const unlockedAt = new Map<string, number>()
  const seededUnlock = clock.now() - 120 * DAY

  function checkMayApply(gamerId: string, form: Form) {
    const status = latest.get(gamerId)?.status
    if (status === 'APPLY' || status === 'ACTIVATING') throw refusal('你的申请正在处理中，请耐心等待')
    const { isQvp, isSign, gamerType } = proIdentityOf(world, gamers.get(gamerId)!)
    if (isForContract(form)) {
      if (form.scene !== `${gamerType}_QY`) throw refusal('请先解锁对应的vazUZE身份')
      if (isSign) throw refusal('你已完成签约')
      return
    }
    if (isQvp) throw refusal('你已解锁vazUZE身份')
    checkRealName(world, gamerId)
    if (!accounts.get(gamerId)!.linkedAccounts.club) throw refusal('请先绑定Dorwane账号')
  }

  function mustBeIn(status: FormStatus, gamerId: string) {
    const application = latest.get(gamerId)
    if (application?.status !== status) throw refusal(`"${gamerId}" has no application in the status ${status}`)
    return application
  }
  function move(application: Application, status: FormStatus, failReason?: string) {
    Object.assign(application, { status, failReason, enteredAt: clock.now() })
    const content = {
      APPLY: '你的申请正在审核中。',
      ACTIVATING: '你的申请已通过审核，经纪人会联系你完成签约。',
      PASS: '你的申请已通过，点击查看。',
      FAIL: `你的申请未通过：${failReason}`,
    }[status]
    world.notifications.send(application.gamerId, {
      notifyType: 'qvp',
      title: 'vazUZE申请',
      content,
      url: '/pagesContract/index',
    })
  }

  return {
    latest,
    proSince: (gamerId: string) => unlockedAt.get(gamerId) ?? seededUnlock,

    submit(gamerId: string, form: Form, given = new Map<string, string>()) {
      checkMayApply(gamerId, form)
      const answers = new Map(form.items.map(item => [item.name, checkedAnswer(item, given.get(item.name))]))
      latest.set(gamerId, { gamerId, form, answers, status: 'APPLY', enteredAt: clock.now() })
    },
    approve(gamerId: string) {
      const application = mustBeIn('APPLY', gamerId)
      const { scene } = application.form
      move(application, scene === 'GL_QY' ? 'ACTIVATING' : 'PASS')
      if (isForContract(application.form)) return
      accounts.get(gamerId)!.gamerType = scene === 'GL_DL' ? 'GL' : 'GR'
      unlockedAt.set(gamerId, clock.now())
    },
    reject: (gamerId: string, reason: string) => move(mustBeIn('APPLY', gamerId), 'FAIL', reason),
    /** A broker has signed the team leader, outside the app. */
    activate(gamerId: string) {
      move(mustBeIn('ACTIVATING', gamerId), 'PASS')
      enrol(world, gamerId)
    },
  }
}
export type Applications = ReturnType<typeof createApplications>
