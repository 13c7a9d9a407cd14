import { ref } from 'vue'
import type { SkillsrvApplyZone } from '@/api/skillsrvApply'
import { useAction } from '@/composables/useAction'
import { link } from '@/utils/navigation/link'
import { router } from '@/utils/navigation/routerUtil'
import { http } from '@/utils/network/http'
import { readError } from '@/utils/network/readError'
import { showFailure } from '@/utils/network/showFailure'
import { view } from '@/utils/ui/viewUtil'
import { checklistOf, getIdentity } from './prerequisites'

/** The address that a tap on the zone leads to, or none while the zone is under review. */
async function passGates({ zoneId, operator, auditStatus }: SkillsrvApplyZone) {
  const needDw = operator === '腾讯'
  const { data: identity } = await getIdentity(needDw)
  const missing = identity && checklistOf(identity, needDw).find(row => !row.type)
  if (missing) return link('/pagesMy/service/front', missing.keys === 'isConnectDw' ? { needDw: 1 } : {})
  if (auditStatus === 'PENDING') return undefined
  await http.post('/skillsrv/checkApplySkillsrv/:zoneId', { zoneId }, { showToast: false })
  return link('/pagesMy/service/checkMold', { zoneId })
}

export function useZoneChoice() {
  const unableShow = ref(false)
  const action = useAction()

  function failed(error: unknown) {
    const { code } = readError(error)
    if (code === 'SkillsrvController.applySkillsrv.notQualified') unableShow.value = true
    else if (code === 'SkillsrvController.applySkillsrv.skillsrvQualsIsFull')
      void view.showToast('最多只能申请三个游戏服务')
    else showFailure(error)
  }

  const choose = (zone: SkillsrvApplyZone) =>
    action.run(
      () => passGates(zone),
      url => (url ? { go: () => router.navigateTo(url) } : void view.showToast('请耐心等待审核')),
      { failed, reads: true },
    )

  return { choose, unableShow }
}
