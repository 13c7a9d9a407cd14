import type { WindowOptions } from '@shell/pages'

export const identity = {
  name: 'Veltorix',
  version: '1.1.1005',
  versionCode: '1011005',
  scheme: 'veltorix',
}

export const entryPage = '/pages/post/post'

const page = (title: string, ...options: WindowOptions[]): WindowOptions => Object.assign({ title }, ...options)

const tab: WindowOptions = { tab: true }
const pullDown: WindowOptions = { pullDown: true }
const aboveKeyboard: WindowOptions = { keyboard: 'resize' }
const sheet: WindowOptions = { over: 'bottom', keyboard: 'pan' }
const white: WindowOptions = { background: '#fff' }
const bar: WindowOptions = { bar: {} }
const greyBar: WindowOptions = { bar: { background: '#f7f9fa' } }
const blackBar: WindowOptions = { bar: { background: '#000', color: '#fff' }, lightStatusBar: true }

/** Every page of the app. A page's file is found by its path: src/pagesMy/about.vue is /pagesMy/about. */
export const pageTable = {
  '/pages/post/post': page('Veltorix', tab),
  '/pages/index/index': page('Veltorix', tab),
  '/pages/alliance/alliance': page('Quellan', tab),
  '/pages/loadpage/loadpage': page('引导'),
  '/pages/task/task': page('任务', pullDown),
  '/pages/message/message': page('消息', tab, white),
  '/pages/mine/mine': page('个人中心', tab, pullDown),
  '/pages/coupon/receiveCoupon': page('领取卡券'),
  '/pages/bindAli/bindAli': page('绑定支付宝'),

  '/pagesUtil/avatarCropper/avatarCropper': page('头像裁剪', blackBar),

  '/pagesTabbar/message/message': page('消息', white),
  '/pagesTabbar/service/service': page('服务'),
  '/pagesTabbar/serviceC2C/index': page('陪练'),
  '/pagesTabbar/mine/mine': page('个人中心', pullDown),

  '/pagesSearch/index': page('搜索'),

  '/pagesPassport/index': page('登录'),
  '/pagesPassport/mobileNumberVerification': page('手机号码验证'),
  '/pagesPassport/shortMessageVerification': page('短信验证'),
  '/pagesPassport/passwordLogin': page('密码登陆'),
  '/pagesPassport/forgotPassword': page('忘记密码'),
  '/pagesPassport/forgotPasswordCode': page('忘记密码验证'),
  '/pagesPassport/resetPassword': page('重置密码'),
  '/pagesPassport/changePassword': page('修改密码'),
  '/pagesPassport/changePasswordSend': page('修改密码'),
  '/pagesPassport/changePasswordCode': page('修改密码验证'),
  '/pagesPassport/transferPage': page('Dorwane关联'),
  '/pagesPassport/bindMvCode': page('绑定Morvane'),
  '/pagesPassport/mvUnionLogin': page('授权登录'),

  '/pagesCustomer/TUIKit/components/TUIChat/index': page('会员咨询页', aboveKeyboard),

  '/pagesIm/message/negativeFeedback': page('你的反馈，我们的动力~', bar),
  '/pagesIm/message/customerPages': page('管家会话列表'),
  '/pagesIm/message/customerEvaluate': page('管家评价管理'),
  '/pagesIm/message/checkCustomer': page('选择管家'),
  '/pagesIm/message/message': page('消息', white),
  '/pagesIm/message/serviceRecord': page('服务记录'),
  '/pagesIm/TUIKit/components/TUIChat/index': page('聊天会话', aboveKeyboard),
  '/pagesIm/TUIKit/components/TUIChat/video-play': page('聊天会话', bar),
  '/pagesIm/TUIKit/components/TUIChat/web-view': page('聊天会话', bar),

  '/pagesUtil/webView/index': page(''),
  '/pagesUtil/webView/act': page(''),
  '/pagesUtil/richPage/richPage': page('', bar),

  '/activity/coupon/index': page('优惠券'),

  '/pagesMsg/officialMsg': page('官方公告'),
  '/pagesMsg/browseMsg': page('最近访客'),
  '/pagesMsg/serviceMsg': page('系统消息', pullDown),
  '/pagesMsg/noticeDetail': page('', greyBar),

  '/pagesMy/editProfile': page('编辑资料'),
  '/pagesMy/editNickName': page('修改昵称'),
  '/pagesMy/about': page('关于我们'),
  '/pagesMy/setMsgRemind': page('消息通知'),
  '/pagesMy/helpView': page('帮助与反馈'),
  '/pagesMy/helpMsg': page('意见反馈'),
  '/pagesMy/feedback': page('意见反馈'),
  '/pagesMy/selfTags': page('个性标签'),
  '/pagesMy/selectGame': page('选择游戏'),
  '/pagesMy/title/index': page('获得成就'),
  '/pagesMy/title/detail': page('称号'),
  '/pagesMy/coupon': page('我的卡券包'),
  '/pagesMy/myFollow': page('我的关注'),
  '/pagesMy/myFans': page('我的粉丝'),
  '/pagesMy/myTask': page('我的任务', pullDown),
  '/pagesMy/myGroup': page('我的群组', pullDown),
  '/pagesMy/setting/setting': page('设置'),
  '/pagesMy/setting/accountSecurity': page('账号安全'),
  '/pagesMy/setting/appealReset': page('申诉重置'),
  '/pagesMy/setting/changePhone': page('更换手机号'),
  '/pagesMy/setting/changePhoneCode': page('短信验证'),
  '/pagesMy/setting/originaTelSend': page('更换手机号'),
  '/pagesMy/setting/originaCodeValidate': page('短信验证'),
  '/pagesMy/setting/realNameAuth': page('实名认证'),
  '/pagesMy/setting/setTeenPassword': page('青少年模式'),
  '/pagesMy/setting/teenageMode': page('青少年模式'),
  '/pagesMy/setting/payPassword': page('支付密码'),
  '/pagesMy/service/index': page('我的服务'),
  '/pagesMy/service/check': page('选择服务'),
  '/pagesMy/service/checkMold': page('选择专区'),
  '/pagesMy/service/front': page('申请资格'),
  '/pagesMy/service/mpWeixinGuide': page('服务指引'),
  '/pagesMy/service/edit': page('编辑服务'),
  '/pagesMy/destroy/index': page('注销账号'),
  '/pagesMy/destroy/verification': page('注销账号'),
  '/pagesMy/destroy/codeVerification': page('短信验证'),
  '/pagesMy/destroy/success': page('注销账号'),
  '/pagesMy/myPost': page('我的内容'),
  '/pagesMy/myRedpack': page('我的红包'),
  '/pagesMy/rightsCard/detail': page('特权服务详情'),
  '/pagesMy/acceptOrderSet/acceptOrderSet': page('我的服务'),
  '/pagesMy/myApplyService': page('申请服务'),
  '/pagesMy/acceptOrderIntro': page('接单介绍'),
  '/pagesMy/acceptOrderSet/acceptOrderSetC2c': page('我的服务'),
  '/pagesMy/acceptOrderSet/gameSkuSet': page('sku配置'),

  '/pagesWallet/myWallet': page('我的钱包', pullDown),
  '/pagesWallet/myIncome': page('收入详情'),
  '/pagesWallet/myIncomeDetailed': page('收入记录'),
  '/pagesWallet/withdrawal': page('提现'),
  '/pagesWallet/withdrawalApply': page('提现申请'),
  '/pagesWallet/taxDetail': page('预估税金明细'),
  '/pagesWallet/detailedView': page('账单明细'),
  '/pagesWallet/settlementRecord': page('结算明细'),
  '/pagesWallet/settlementRecordDetail': page('结算明细详情'),
  '/pagesWallet/withdrawalRecord': page('提现明细'),
  '/pagesWallet/withdrawalRecordDetail': page('提现明细详情'),
  '/pagesWallet/fillAccount': page('账号信息'),
  '/pagesWallet/scanAddKf': page('添加客服'),
  '/pagesWallet/income/index': page('我的收入'),
  '/pagesWallet/income/detail': page('收入详情'),

  '/pagesService/serve/serves': page('服务'),
  '/pagesService/serve/serveDetail': page('服务详情'),
  '/pagesService/serve/userReviews': page('全部评价', bar),
  '/pagesService/serve/stdsrvDetail': page('服务详情'),
  '/pagesService/serve/stdsrvServes': page('服务'),
  '/pagesService/serve/stdsrvQvpDetail': page('服务'),
  '/pagesService/serve/stdsrvQvpComment': page('服务'),
  '/pagesService/serve/promise': page('平台权威保障'),
  '/pagesService/serviceC2C/comment': page('全部评价'),
  '/pagesService/serviceC2C/detail': page('服务详情'),
  '/pagesService/serviceC2C/couponService': page('服务'),

  '/pagesOrder/userOrder/orderComment': page('订单评论'),
  '/pagesOrder/userOrder/payOrder': page('支付订单'),
  '/pagesOrder/userOrder/orderAppeal': page('订单申诉'),
  '/pagesOrder/serviceOrder/uploadVoucher': page('提交凭证'),
  '/pagesOrder/buyServe': page('创建订单'),
  '/pagesOrder/createButlerOrder': page('定制订单'),
  '/pagesOrder/customUserOrderDetail': page('订单详情'),
  '/pagesOrder/walletRecharge': page('V币充值'),
  '/pagesOrder/butlers': page('服务管家'),
  '/pagesOrder/shopOrderIndex': page('订单列表'),
  '/pagesOrder/shopOrderDetail': page('订单详情'),
  '/pagesOrder/shopOrderCreate': page('创建订单'),
  '/pagesOrder/shopOrderPaySuccess': page('支付结果'),
  '/pagesOrder/benefitCardOrderCreate': page('确认订单'),
  '/pagesOrder/benefitCard/paySuccess': page('支付结果'),
  '/pagesOrder/benefitCard/myBenefitCard': page('我的权益卡'),
  '/pagesOrder/benefitCard/cardDetail': page('权益卡详情'),
  '/pagesOrder/benefitCard/collectionRecord': page('领取记录'),
  '/pagesOrder/benefitCard/buyRecord': page('购买记录'),
  '/pagesOrder/benefitCard/buyRecordDetail': page('购买详情'),

  '/pagesStdsrvOrder/index': page('我的订单'),
  '/pagesStdsrvOrder/user/detail': page('订单详情'),
  '/pagesStdsrvOrder/srv/detail': page('订单详情'),
  '/pagesStdsrvOrder/refund/record': page('协商记录'),
  '/pagesStdsrvOrder/appeal': page('售后申诉'),

  '/pagesC2cOrder/index': page('我的订单'),
  '/pagesC2cOrder/user/detail': page('订单详情'),
  '/pagesC2cOrder/srv/detail': page('订单详情'),
  '/pagesC2cOrder/refund/record': page('协商记录'),
  '/pagesC2cOrder/refund/reject': page('拒绝退款'),
  '/pagesC2cOrder/appeal': page('售后申诉'),

  '/pagesGamer/gamers': page('vez'),
  '/pagesGamer/gamer': page('vez主页'),
  '/pagesGamer/report': page('举报'),
  '/pagesGamer/gamerTitle': page(''),
  '/pagesGamer/gamerLevelDesc': page('vez等级说明'),
  '/pagesGamer/gamerLevelRecord': page('vez成长记录'),
  '/pagesGamer/gamerLevel': page('vez等级'),
  '/pagesGamer/gamerLevelManage': page('vez等级管理'),

  '/pagesTask/index': page('任务', pullDown),
  '/pagesTask/detail': page('任务详情', pullDown),
  '/pagesTask/example': page('任务提示'),
  '/pagesTask/bylaws': page('任务细则'),

  '/pagesNews/dailyEnjoy': page('资讯'),
  '/pagesNews/dailyDetail': page('资讯详情'),
  '/pagesNews/newsOfWeek': page('每周游戏指南'),
  '/pagesNews/newsDetailOfWeek': page('每周游戏指南'),
  '/pagesNews/activity': page('活动'),
  '/pagesNews/activityDetail': page('活动详情'),
  '/pagesNews/newsOfWeekContent': page('每周游戏指南'),

  '/pagesPost/releasePage': page('发布', aboveKeyboard),
  '/pagesPost/qaPage': page('问答', aboveKeyboard),
  '/pagesPost/subWindow/topicList': page('', sheet),
  '/pagesPost/subWindow/bilibiliPopup': page('', sheet),
  '/pagesPost/postDetail': page('详情', aboveKeyboard),
  '/pagesPost/topicDetail': page('话题详情'),
  '/pagesPost/topicSearch': page('话题搜索'),
  '/pagesPost/invitePage': page('邀请'),
  '/pagesPost/repackDetail': page('红包'),
  '/pagesPost/mpBiVideo': page('bilibili', bar),
  '/pagesPost/strategyDetail': page('攻略详情', aboveKeyboard),
  '/pagesPost/gamerPostPage': page('vez广场'),

  '/pagesRedpack/giveRedpack': page('发红包'),
  '/pagesRedpack/redpackDetail': page('红包详情'),
  '/pagesRedpack/VgiveRedpack': page('发红包'),
  '/pagesRedpack/VredpackDetail': page('红包详情'),
  '/pagesRedpack/shareRedpack': page('分享红包'),

  '/pagesGame/detail': page('游戏详情'),
  '/pagesGame/evaluate/index': page('游戏评论'),
  '/pagesGame/evaluate/release': page('发布评论'),
  '/pagesGame/dwClub/release': page('发布宣言'),

  '/pagesHome/discoverCommu': page('发现圈子'),
  '/pagesHome/guidePage': page('指引'),
  '/pagesHome/topicPage': page('话题'),

  '/pagesShop/shop': page('游戏商城'),
  '/pagesShop/detail': page('商品详情'),
  '/pagesShop/benefitCard': page('权益卡详情'),

  '/pagesMvMember/memberIndex': page('会员中心'),
  '/pagesMvMember/memberGift': page('会员礼包'),
  '/pagesMvMember/memberCollectionRecords': page('领取记录'),
  '/pagesMvMember/myExp': page('我的经验'),
  '/pagesMvMember/rules': page('会员规则'),
  '/pagesMvMember/bound': page('绑定会员'),
  '/pagesMvMember/bind': page('绑定会员'),

  '/pagesContract/index': page('签约'),
  '/pagesContract/formView': page('签约信息'),

  '/pagesTournaments/index': page('赛事'),
  '/pagesTournaments/detail': page('赛事详情'),

  '/pagesUtil/appUpdate/popup': page('更新提示', { over: 'fade' }),
} satisfies Record<string, WindowOptions>

/** Pages that are linked to but not part of the app yet: a tap on such a link only says so. */
export const comingSoon = {
  folder: '/pagesGroup/',
  pages: ['/pagesOrder/userOrderDetail', '/pagesOrder/serviceOrderDetail'],
} as const

/** What a link can lead to. */
export type PagePath =
  keyof typeof pageTable | (typeof comingSoon.pages)[number] | `${typeof comingSoon.folder}${string}`

/** Redirects for old links. */
export const movedPages: Record<string, PagePath> = {
  '/pagesOrder/index': '/pagesStdsrvOrder/index',
}
