import { STAFF_DELAY, type Player } from '../../autoplay'
import type { SkillApplication } from './applications'

const CONTACT = /微信|QQ|1\d{10}/i

/** Staff approve an application, unless it leads buyers off the platform. */
const player: Player = ({ world: { skillApplications: applications } }) => {
  function review(application: SkillApplication) {
    const { terms, type } = application
    const written = type.fields.filter(({ fieldType }) => fieldType.startsWith('text'))
    const texts = [terms.name, terms.autoReply, ...written.map(({ id }) => terms.answers[id]?.value ?? '')]
    if (!texts.some(text => CONTACT.test(text))) return applications.approve(application)
    applications.reject(application, {
      rejectReason: '含有站外联系方式',
      rejectReasonDesc: '服务信息中不能出现微信、QQ或手机号。请删除后重新提交。',
    })
  }
  return () =>
    applications.all
      .filter(({ status }) => status === 'PENDING')
      .map(application => ({ since: application.sentAt, delay: STAFF_DELAY, play: () => review(application) }))
}

export default player
