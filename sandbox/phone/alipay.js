// @ts-check
/** Alipay's checkout, shown in a web view: pays the bill in this script's address, then returns to the app. */
import { choose } from './screen.js'

const id = new URL(import.meta.url).searchParams.get('bill')
/** @param {string} path @param {string} [method] */
const request = async (path, method) => {
  const reply = await fetch(`/sandbox/bills/${id}${path}`, { method })
  const answer = await reply.json()
  if (!reply.ok) throw new Error(answer.message)
  return answer
}

const { title, amount } = await request('')
const outcome = await choose({
  title: '支付宝',
  text: title,
  amount: `¥${amount}`,
  confirm: '确认支付',
  fail: '模拟扣款失败',
}).then(
  () => 'pay',
  () => 'refuse',
)
await request(`/${outcome}`, 'POST').catch(error => alert(error.message))
// The page around this one closes, as it does when the user comes back from Alipay's own app.
parent.history.back()
