import type { World } from '../../world'
import type { SkillOrder } from './table'

/** Tells the sides of the order's new state, with a link to the form that it asks them to fill in. */
export function announce({ notifications }: World, order: SkillOrder) {
  const { id, state, buyerId, sellerId, service, appeal, isReviewed } = order
  const tell = (gamerId: string, text: string, url?: string) =>
    notifications.send(gamerId, {
      notifyType: 'skillSrv',
      title: '技能订单',
      content: `「${service.name}」${text}`,
      url,
    })

  if (state === 'SERVICE') {
    tell(sellerId, '有了新的订单，请及时联系玩家。')
    tell(
      buyerId,
      '已下单。服务有问题时，可以在这里申诉。',
      `/pagesOrder/userOrder/orderAppeal?orderId=${id}&gamerId=${sellerId}`,
    )
  }
  if (state === 'APPEAL')
    tell(
      sellerId,
      '被玩家申诉，请在24小时内上传凭证。',
      `/pagesOrder/serviceOrder/uploadVoucher?orderId=${id}&gamerId=${buyerId}`,
    )
  if (state === 'REFUND') for (const gamerId of [buyerId, sellerId]) tell(gamerId, '申诉成立，订单已退款。')
  if (state === 'FINISH') {
    const review = `/pagesOrder/userOrder/orderComment?orderId=${id}&gamerId=${sellerId}`
    tell(buyerId, appeal ? '申诉未通过，订单已完成。' : '已完成，给个评价吧。', isReviewed ? undefined : review)
  }
}
