/** What the server keeps to read: agreements and explanations by kind, and notices. */
import type { RichText } from '../../src/api/about'

const COMPANY = 'Veltorix'

/** "## " begins a heading, "- " an entry of a list; every other line is a paragraph. */
function html(text: string): string {
  const lines = text
    .trim()
    .split('\n')
    .map(line => line.trim())
    .filter(Boolean)
  return lines
    .map((line, i) => {
      if (line.startsWith('## ')) return `<h3>${line.slice(3)}</h3>`
      if (!line.startsWith('- ')) return `<p>${line}</p>`
      const begins = !lines[i - 1]?.startsWith('- ')
      const ends = !lines[i + 1]?.startsWith('- ')
      return `${begins ? '<ul>' : ''}<li>${line.slice(2)}</li>${ends ? '</ul>' : ''}`
    })
    .join('')
}

const text = (title: string, written: string): RichText => ({ title, content: html(written) })

const recharge = (store: string) =>
  text(
    '充值服务协议',
    `
  ## 一、V币是什么
  V币是${COMPANY}内使用的虚拟代币,可用于购买平台内的游戏服务、打赏与红包,不能兑换为现金。
  ## 二、如何充值
  您可以在钱包页选择充值金额,并通过${store}完成支付。支付成功后V币即时到账。
  ## 三、退款
  V币到账后,除法律另有规定或平台原因造成的重复扣款外,不支持退款。
  ## 四、未成年人
  未满18周岁的用户,请在监护人同意并陪同下充值。
`,
  )

export const texts: Record<string, RichText> = {
  getServiceAgreement: text(
    '服务协议',
    `
    欢迎使用${COMPANY}。在您注册、登录和使用本服务之前,请仔细阅读以下内容。
    ## 一、账号
    您可以使用手机号、微信或Apple账号登录。首次登录时将自动为您创建账号。请妥善保管验证码和密码,不要告诉他人。
    ## 二、社区公约
    请友善地交流。以下内容会被删除,情节严重的账号会被冻结:
    - 辱骂、骚扰或泄露他人隐私
    - 虚假宣传、代充诈骗与外挂交易
    - 违反法律法规的内容
    ## 三、游戏服务
    平台上的游戏服务由签约玩家提供。付款由平台保管,服务完成并经您确认后才会结算给对方。
    ## 四、服务变更
    我们会不断改进产品。重要的变更会提前在消息中心通知您。
  `,
  ),
  getPolicy: text(
    '隐私政策',
    `
    我们重视您的隐私。本政策说明我们收集哪些信息、为什么收集,以及您如何管理它们。
    ## 一、我们收集的信息
    - 手机号:用于登录和找回账号
    - 头像、昵称、生日与标签:由您填写,展示在个人主页
    - 设备型号与系统版本:用于排查故障
    ## 二、我们不会做的事
    我们不会出售您的个人信息,也不会在未经您同意时读取相册、通讯录和位置。
    ## 三、您的权利
    您可以随时在“我的-设置”中修改资料、关闭通知或注销账号。注销后,您的个人信息会被删除或匿名化处理。
    ## 四、联系我们
    如有疑问,请通过“我的-帮助与反馈”联系我们,我们会在15个工作日内答复。
  `,
  ),
  getSignOutPenalty: text(
    '用户注销协议',
    `
    注销账号是不可恢复的操作。注销前请确认:
    - 账号内没有进行中的订单和退款
    - V币、优惠券与会员权益已使用完毕,注销后将全部清空
    - 您发布的内容将不再显示您的昵称与头像
    注销成功约15天后,原手机号可以重新注册。
  `,
  ),
  getAfterSalesServiceInfo: text(
    '售后服务说明',
    `
    ## 什么情况可以退款
    - 玩家未按约定时间开始服务
    - 服务内容与描述明显不符
    - 双方协商一致取消订单
    ## 如何申请
    在订单详情页点击“申请售后”,说明原因并上传截图。平台会在24小时内处理。
  `,
  ),
  getShareDetailedList: text(
    '第三方信息共享清单',
    `
    为了实现以下功能,我们会与第三方共享必要的信息:
    - 微信:登录与分享,共享授权标识
    - 支付宝、微信支付:付款,共享订单号与金额
    - 对象存储:保存您上传的图片、视频与语音
    - 消息推送:在后台收到新消息时提醒您,共享设备标识
  `,
  ),
  getMvBenefitCardExplanation: text(
    'Morvane权益卡说明',
    `
    权益卡自购买之日起生效,在有效期内可在指定游戏中领取每日礼包。
    每个账号同一时间只能使用一张同类权益卡。权益卡一经激活,不支持退款和转让。
  `,
  ),
  getGamerIntro: text(
    '签约玩家介绍',
    `
    签约玩家是通过平台实名与技能考核的玩家,可以在平台上提供陪练、攻略与代办等游戏服务。
    ## 签约后您可以
    - 设置自己擅长的游戏与价格
    - 获得平台派单和专属标识
    - 每周结算收入
  `,
  ),
  getJoinedDiscountActivityAgreement: text(
    '平台折扣活动',
    `
    参与活动后,用户可以在你的服务上使用平台发放的陪练优惠券。
    ## 你会得到
    - 出现在优惠券的可用列表中,获得更多曝光
    - 服务价格旁显示“券后价”
    ## 请注意
    优惠金额由你承担,收入按用户实付金额结算。你可以随时退出,已经创建的订单不受影响。
  `,
  ),
  getScoringRuleSetting: text(
    '游戏评分规则',
    `
    游戏评分由玩家评价加权计算,每日更新一次。
    - 体验时长越长、评价越详细,权重越高
    - 短时间内集中出现的异常评分不计入总分
    - 评价人数少于20人的游戏暂不显示评分
  `,
  ),
  getNounInterpretation: text(
    '名词解释',
    `
    ## 可提现余额
    已结算、可以申请提现的收入。
    ## 待结算
    订单已完成,仍在72小时售后期内的收入。
    ## 冻结金额
    因售后或申诉暂时不能提现的收入,处理完成后会解冻或退回。
  `,
  ),
  getTaxCalculationRules: text(
    '个税计算规则',
    `
    平台在每次提现时代扣代缴以下税费,每项不足0.01元的部分不计:
    - 增值税:提现金额的1%
    - 城市维护建设税、教育费附加、地方教育附加:分别为增值税的7%、3%、2%
    - 个人所得税:提现金额的3%
    例如提现100元,税费合计4.12元,到账95.88元。
  `,
  ),
  getVGamerIncomeWithdrawCashAgreement: text(
    '提现协议',
    `
    ## 一、提现条件
    - 您已完成实名认证,并绑定了本人的Halvena账号
    - 单笔提现不低于100元,且不超过可提现余额
    - 同一时间只能有一笔提现申请
    ## 二、到账与税费
    提现通常在24小时内到账,到账金额为扣除税费后的金额。打款失败时,提现金额将全额退回收入余额。
    ## 三、账号安全
    请确保提现账号信息准确无误。如需换绑,请联系客服。
  `,
  ),
  getFreelancerAgreement: text(
    '自由职业者服务协议',
    `
    ## 一、合作关系
    您以自由职业者的身份自主安排时间并提供服务,与平台之间不构成劳动关系。
    ## 二、报酬
    您的报酬按已结算的订单计算,由Halvena代为发放,并依法代扣代缴税费。
    ## 三、您的承诺
    - 提供的身份信息真实有效
    - 由本人完成服务,不转借账号
  `,
  ),
  getHlRegisterProcess: text(
    '注册流程',
    `
    Halvena是平台合作的收入发放平台。首次提现前,请完成以下步骤:
    - 使用本人手机号注册Halvena
    - 填写与实名认证一致的姓名和身份证号码,完成签约
    - 回到提现页面,点击“现在绑定”
  `,
  ),
  getVGamerAgreement: recharge('微信支付或支付宝'),
  getIosVGamerAgreement: recharge('App Store'),
}

export const settlementRules = text(
  '结算规则',
  `
    - 平台按订单实付金额的10%收取服务费,优惠券和首单优惠由服务者承担
    - 订单完成72小时后结算;有退款或申诉的订单,处理完成后再结算
    - 收入余额满100元即可提现
  `,
)

export const notices: Record<string, RichText> = {
  1: text(
    '社区公约更新',
    `
    为了让大家聊得更舒服,我们更新了社区公约:新增对剧透内容的说明。发布剧透前,请在标题中注明。
    感谢每一位认真发帖的玩家。
  `,
  ),
  2: text(
    '周末组队活动',
    `
    本周六、周日20:00至22:00,完成三局组队即可获得限定头像框。
    - 需与至少一位好友同队
    - 奖励将在次周一发放至消息中心
  `,
  ),
}
