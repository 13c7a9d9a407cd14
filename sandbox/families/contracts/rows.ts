import type { GamerIdentityStatus } from '../../../src/api/authApply'
import type { EsignFormItem, EsignInfo } from '../../../src/api/esign'
import { formatDateTime } from '../../dates'
import type { Gamer, World } from '../../world'
import { legalIdentityOf } from '../../world/accounts'
import { proIdentityOf } from '../../world/proIdentity'

/** What a contract needs beside the account's own data. */
export const askedItems: EsignFormItem[] = [
  { name: '微信号', type: 'text', value: '', maxLength: 20 },
  { name: '联系地址', type: 'address', value: '', maxLength: 100 },
]

function toEsignInfo({ accounts, contracts: { signings } }: World, gamerId: string): EsignInfo {
  const { status, flowId } = signings.report(gamerId)
  const { realName, idCardNo } = legalIdentityOf(accounts, gamerId)
  return {
    esignStatus: status,
    ...(status === 'PENDING' && {
      esignUrl: `pages/sign?flowId=${flowId}`,
      essAppId: 'sandbox-signing',
      essOriAppId: 'gh_sandbox_signing',
    }),
    signFile: signings.signed.get(gamerId)?.key,
    esignFormItemList: [
      { name: '真实姓名', type: 'name-readonly', value: realName },
      { name: '身份证号', type: 'idcard-readonly', value: idCardNo },
      { name: '手机号', type: 'tel-readonly', value: accounts.get(gamerId)!.tel },
      ...askedItems,
    ],
  }
}

export function toIdentityStatus(world: World, gamer: Gamer): GamerIdentityStatus {
  const { gamerId } = gamer
  const { applications, signings } = world.contracts
  const identity = proIdentityOf(world, gamer)
  const application = applications.latest.get(gamerId)
  const isDisableSign = signings.barred.has(gamerId)
  return {
    ...identity,
    ...(identity.isQvp && {
      avatar: gamer.avatar,
      gamerNickName: gamer.nickName,
      qvpAuthDt: formatDateTime(applications.proSince(gamerId)),
    }),
    ...(identity.gamerType === 'GR' && {
      isDisableSign,
      esignInfo: isDisableSign ? undefined : toEsignInfo(world, gamerId),
    }),
    type: application?.form.scene,
    status: application?.status,
    failReason: application?.failReason,
  }
}
