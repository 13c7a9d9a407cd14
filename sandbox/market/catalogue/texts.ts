import type { ProductEnsure } from '../../../src/api/stdsrvProduct'
import { poster } from './seeds/pictures'

export const ensure: ProductEnsure = {
  ensureContent: '实名签约 · 平台托管付款 · 不满意可换人 · 售后有客服',
  ensureImg: poster('guarantee'),
}

export const purchaseNotice = [
  '1. 下单前请先和vez聊一聊,确认时间、区服和玩法。',
  '2. 付款由平台保管;vez在10分钟内未接单,V币和优惠券将自动退回。',
  '3. 服务完成后请及时确认,24小时未操作将自动确认。',
  '4. 请勿私下转账,也不要把账号密码告诉任何人。',
  '5. 未成年人请勿下单。',
].join('\n')

export const questions = [
  ['下单后多久开始?', 'vez接单后即可开始,具体时间可以在聊天里商量。'],
  ['可以取消订单吗?', '接单前可以<b>随时取消</b>,V币原路退回;接单后请在订单详情里申请退款。'],
  ['首单折扣和优惠券能一起用吗?', '每笔订单只能使用一种优惠,我们会默认为你选择<b>最划算</b>的那个。'],
  ['退款被拒绝了怎么办?', '你可以在24小时内发起申诉,由平台客服根据聊天记录和服务凭证处理。'],
]
  .map(([question, answer]) => `<h4>${question}</h4><p>${answer}</p>`)
  .join('')

export const skuIntros = {
  firstOrder:
    '<p>开启后,<b>第一次</b>向你下单的用户可以享受首单折扣价。</p>' +
    '<ul><li>首单折扣价 = 平台基础价 × 首单折扣</li><li>只有低于常规折扣价时才会生效</li><li>不与优惠券叠加</li></ul>',
  recommend:
    '<p>优先推荐的服务会显示在你的主页和聊天页顶部。</p>' +
    '<ul><li>每个游戏最多推荐<b>4个</b>服务</li><li>按推荐序号从小到大排列</li></ul>',
}
