import { container, plugin } from '@shell/container'
import { device } from '@shell/device'
import { config } from '@/config'
import { view } from '@/utils/ui/viewUtil'

const iOS = device.platform === 'ios'
const PICTURES = 'static/app-plus/'

/** The authorisation page's settings, in the SDK's own names. */
const authPage = {
  uiConfig: {
    setNavUi: {
      bgColor: '#ffffff',
      textColor: '#000000',
      text: ' ',
      textSize: '17',
      returnImgHidden: 'false',
      returnImgPath: `${PICTURES}icon_back_black.png`,
      returnImgWidth: iOS ? '15' : '30',
      returnImgHeight: iOS ? '15' : '30',
      suspendDisMissVC: true,
    },
    setLoginBtnUi: {
      text: '一键登录',
      textColor: '#000000',
      textSize: '15',
      imgPath: `${PICTURES}app_login_btn.png`,
      color: '#FFDA57',
      activeImgPath: '',
      invalidImgPath: '',
      hightedImgPath: '',
      width: '311',
      height: '44',
    },
    setPrivacyUi: {
      beforeText: '我已阅读并同意',
      endText: '并授权Veltorix获取本机号码',
      baseColor: '#8E8E93',
      protocolColor: '#242424',
      operatorColor: '#396299',
      textSize: '13',
      vendorPrivacyPrefix: '《',
      vendorPrivacySuffix: '》',
      conectTexts: "['和','、','、']",
      expandAuthPageCheckedScope: true,
    },
    ...(iOS && {
      setCheckBoxUi: {
        defaultChecked: 'true',
        unCheckedImgPath: `${PICTURES}check.png`,
        checkedImgPath: `${PICTURES}checked2.png`,
        width: '20',
        checkBoxPostion: 'top',
      },
    }),
    setAppPrivacyOne: { title: '《用户协议》', url: `${config.apiUrl}about/serviceAgreementHtml` },
    setAppPrivacyTwo: { title: '《隐私政策》', url: `${config.apiUrl}about/policyHtml` },
    setWebNavUi: {
      text: '其他手机号登录',
      bgColor: '#FFFFFF',
      textColor: '#000000',
      returnImgPath: `${PICTURES}icon_back_black.png`,
    },
  },
}

let prepared = false

/** The one-click plug-in, given the app's keys on first use. */
function service() {
  const oneClick = plugin('oneClick')
  if (oneClick && !prepared) for (const key of config.oneClickKeys) oneClick.setAuthSDKInfo(key)
  prepared ||= !!oneClick
  return oneClick
}

/** In order: page shown, closed by its arrow, another login method chosen, failure, the token. */
type OneClickOutcome = '600001' | '700000' | '700001' | -1 | { resultCode: string; token?: string }

/** Preloads the authorisation page. */
export const accelerateLoginPage = () =>
  new Promise<true>((done, fail) => {
    const oneClick = service()
    if (!oneClick) return fail(false)
    oneClick.accelerateLoginPage(5000, ({ resultCode }) => (resultCode === '600000' ? done(true) : fail(false)))
  })

export function getLoginToken(callback: (outcome: OneClickOutcome) => void) {
  const oneClick = service()
  if (!oneClick) return callback(-1)
  oneClick.getLoginToken(
    2000,
    authPage,
    result => {
      if (result.resultCode === '600001') return callback('600001')
      if (result.resultCode === '600000') {
        callback(result)
        oneClick.quitLoginPage()
      } else {
        oneClick.quitLoginPage()
        callback(-1)
      }
    },
    ({ resultCode, result }) => {
      if (resultCode === '700000' || resultCode === '700001') callback(resultCode)
      else if (resultCode === '700002' && result?.isChecked === false) {
        const text = '请同意服务条款'
        if (container.showToast) container.showToast(text)
        else void view.showToast(text)
      }
    },
    () => {},
  )
}
