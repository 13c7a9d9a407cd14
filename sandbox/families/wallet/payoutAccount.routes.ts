import type { Bankcard, BankcardBank, BankcardForm, PayoutAccountApi } from '../../../src/api/payoutAccount'
import type { Input } from '../../input'
import { limitedText } from '../../limits'
import { notFound, Refusal } from '../../reply'
import { serve } from '../../routes'
import { picture } from '../../world/random'

const ID_NUMBER = /^[1-9]\d{5}[1-9]\d{3}(0\d|1[0-2])([0-2]\d|3[01])\d{3}[\dX]$/

const banks: BankcardBank[] = ['星海银行', '青山农商银行', '长河银行', '云港银行'].map((bankName, i) => ({
  bankName,
  logo: picture('logo', 60 + i, 128, 128),
}))

const nameOf = (input: Input<{ name: string }>) => limitedText(input.must('name', '请输入姓名'), 30)

function cardOf(input: Input<BankcardForm>, bankcardId: string): Bankcard {
  const name = nameOf(input)
  const bank = banks.find(({ bankName }) => bankName === input.text('bankName'))
  if (!bank) throw new Refusal('param.error', '请选择银行')
  const bankcardNo = input.text('bankcardNo')
  if (!/^\d{12,19}$/.test(bankcardNo)) throw new Refusal('param.error', '请输入正确的银行卡号')
  return { ...bank, bankcardId, name, bankcardNo }
}

/** The accounts that money can go to. Withdrawals use only the one at Halvena. */
export default serve<PayoutAccountApi>(({ world: { accounts, withdrawals }, logins }) => {
  const cards = new Map<string, Bankcard>()

  return {
    'GET /halvena/getMyHalvena': ({ me }) => withdrawals.payoutAccountOf(me.gamerId) ?? null,
    'POST /halvena/gamerBindHalvena': ({ me, input }) => {
      const [name, halvenaNo] = [nameOf(input), input.text('halvenaNo')]
      if (!ID_NUMBER.test(halvenaNo)) throw new Refusal('param.error', '请输入正确的身份证号码')
      withdrawals.bind(me.gamerId, { name, halvenaNo })
    },

    'GET /bankcard/getBankcardInfos': () => banks,
    'GET /bankcard/getMyBankcard': ({ me }) => cards.get(me.gamerId) ?? null,
    'POST /bankcard/createBankcard': ({ me, input }) => {
      if (cards.has(me.gamerId)) throw new Refusal('bankcard.bound', '若需换绑银行卡，请联系客服')
      cards.set(me.gamerId, cardOf(input, String(830_001 + cards.size)))
    },
    'POST /bankcard/updateBankcard': ({ me, input }) => {
      const bankcardId = input.text('bankcardId')
      if (cards.get(me.gamerId)?.bankcardId !== bankcardId) throw notFound('银行卡不存在')
      cards.set(me.gamerId, cardOf(input, bankcardId))
    },

    'POST /alipay/zfbBindGamer': {
      public: ({ input, token }) => {
        input.must('authCode', '支付宝授权失败，请重新授权')
        accounts.get(logins.redeemCode('alipay', token))!.hasAlipay = true
      },
    },
  }
})
