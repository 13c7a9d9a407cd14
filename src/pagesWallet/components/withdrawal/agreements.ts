import { ref, watch } from 'vue'
import { userStorage } from '@/utils/storage/userStorage'

export const agreements = [
  { title: '提现协议', kind: 'getVGamerIncomeWithdrawCashAgreement' },
  { title: '自由职业者服务协议', kind: 'getFreelancerAgreement' },
]

const KEY = 'withdrawal-agreement'

/** Whether the gamer has accepted the agreements. It is kept for later visits. */
export function useAcceptance() {
  const accepted = ref(Boolean(userStorage.get(KEY)))
  watch(accepted, now => (now ? userStorage.set(KEY, 1) : userStorage.remove(KEY)))
  return accepted
}
