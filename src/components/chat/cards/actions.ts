import type { C2cCardOrder, C2cProofCard } from '@/api/c2cChat'
import type { C2cSku } from '@/api/c2cSku'
import type { CardOf, KfRatingMessageData } from '@/api/chatCards'

type Fields<Card> = Omit<Card, 'businessID'>

declare module '../model/actions' {
  /** The actions that cards trigger on the page. */
  interface ChatActions {
    openRedPack: (packet: { redpackType: 'CASH' | 'V'; redPackId: string; showPopRedpack: true }) => void
    c2cSrvCreateOrder: (sku: Pick<C2cSku, 'skuId'>) => void
    seeVoucher: (proof: Fields<C2cProofCard>) => void
    /** Asks for the review of this C2C order; without one, of the service group's order. */
    'customer-commit': (order?: C2cCardOrder) => void
    'see-commit-stdsrv': () => void
    'see-stdsrv-voucher': (proof: Fields<CardOf<'stdsrv_finish_proof'>> & { imageList: string[] }) => void
    /** Opens the agent's rating on the face with the score `num`. */
    evaluate: (rating: { num: number; customData: Fields<KfRatingMessageData> }) => void
    /** Opens the tip for the agent of this session. */
    reward: (sessionId: string) => void
  }
}
