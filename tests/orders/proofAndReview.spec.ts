import { expect, test, type Phone } from '../fixtures'
import { button, dialogWith, loseResponses, pickFiles, tapTwice } from '../steps'

const GROUP = '/pagesIm/TUIKit/components/TUIChat/index?conversationID=GROUPsg_stdsrv_70009'
const GAMER = '20006'

const sheet = ({ top }: Phone, text: string) => dialogWith(top, text)
const addPictures = (phone: Phone, names: string[]) =>
  pickFiles(
    button(phone.top, '添加图片'),
    names.map(name => `public/static/app-plus/img/${name}`),
  )

test('in the service group, the gamer proves and the buyer reviews, and each sees the other’s', async ({
  phone: buyer,
  secondUser,
  sandbox,
}) => {
  const { nickName } = sandbox.world.gamers.get(GAMER)!
  const gamer = await secondUser(nickName)
  await buyer.loginAs('阿柚')
  await buyer.open(GROUP)
  await gamer.open(`${GROUP}&type=finish`)

  const proofForm = sheet(gamer, '上传凭证')
  await proofForm.getByRole('textbox').fill('三局全胜')
  await addPictures(gamer, ['hello.png', 'logo.png'])
  await expect(proofForm).toContainText('2/9')
  await loseResponses(gamer.page, '/stdsrv/order/uploadProof')
  await tapTwice(button(proofForm, '提交'))
  await expect(gamer.page.getByText('订单状态已更新')).toBeVisible()
  await expect(proofForm).toBeHidden()

  await button(buyer.top.getByRole('region', { name: '选择游戏角色' }), '关闭').tap()
  await button(buyer.top, '查看凭证').tap()
  const proof = sheet(buyer, `vazUZE-${nickName}`)
  await expect(proof).toContainText('三局全胜')
  await expect(button(proof, /^查看图片/)).toHaveCount(2)
  await button(proof, '关闭').tap()

  sandbox.world.stdsrv.finish('sg_stdsrv_70009', '20001')
  await button(buyer.top, '去评价').tap()
  const reviewForm = sheet(buyer, '总评')
  await button(reviewForm, '4星').tap()
  await reviewForm.getByRole('textbox').fill('带得很稳')
  await addPictures(buyer, ['logo.png'])
  await expect(reviewForm).toContainText('1/9')
  await button(reviewForm, '确认').tap()
  await expect(sheet(buyer, '评价成功，感谢您！')).toBeVisible()

  await button(gamer.top, '查看评价').tap()
  const review = sheet(gamer, '总评')
  await expect(review).toContainText(/4分\s*带得很稳/)
  await expect(button(review, /^查看图片/)).toHaveCount(1)
  await button(review, '我知道了').tap()
  await expect(review).toBeHidden()
})
