import { deployment } from './deployment'
import { addEmbeddedListener, getEmbedded } from './embedded'
import { addTenantListener, getTenantConfig, getTenantId } from './tenant'

export interface Config {
  /** The REST server's base, with a "/" at its end. */
  apiUrl: string
  /** The image host, with a "/" at its end. */
  imgUrl: string
  /** The static resource host, without one. */
  resourceUrl: string
  /** Where uploads go. */
  storageUrl: string
  /** The chat's socket. */
  chatUrl: string
  /** Where our own player of linked videos is; those of the video site need no setting. */
  videoPlayerUrl: string
  /** The mobile web site: shared links begin with it. */
  h5url: string
  /** The picture of a shared link that has none of its own. */
  shareLogo: string
  /** The host of the official account's articles. */
  articleHost: string
  /** The mobile web site that Alipay returns to after an authorisation. */
  bzgwUrl: string
  /** Alipay's host for authorisations. */
  aliAuthUrl: string
  /** The app's id at Alipay. */
  aliAppId: string
  /** The national registry where this site is filed. */
  icpUrl: string
  /** Hosts whose pages may use the in-app web bridge. */
  webBridgeHosts: string[]
  /** A chat user id is this and the gamer id. */
  IMPrefix: string
  /** The app's WeChat mini program. */
  wxxcxGid: string
  /** Which version of it opens. */
  wxxcxType: 'release' | 'trial' | 'develop'
  /** A path whose first part is this word is an activity page. */
  actWebViewKeyword: string
  /** The one-click login service's keys, as issued for the app. */
  oneClickKeys: string[]

  // A partner's edition for one game. The first two come from the phone's storage.
  /** Sent with every request. */
  tenantId: string
  /** The game's tab is the home page, and badges and rewards are hidden. */
  embedded: boolean
  defaultGameId: string
  /** Hides whatever chooses a game. */
  onlyShowDefaultGame: boolean
  /** "embedIndex" shows the game's page when `embedded`. */
  customHomeView: string | false
  disableTabbar: boolean
  disableTitle: boolean
  disableFollow: boolean
  /** Hides the partner club, Dorwane. */
  disableDw: boolean
  /** Hides the member programme, Morvane. */
  disableMv: boolean
  disableWechatLogin: boolean

  // No code reads the rest: the environment's name, ids and addresses for web pages and mini programs, and two
  // switches of a partner's edition.
  env: string
  appName: string
  servicePayBackUrl: string
  dwJs: string
  dwAppidByH5: string
  dwAppidByMp: string
  dwXcxAppid: string
  dwXcxEnv: string
  wxxcxAppid: string
  customLoginView: string | false
  disableCoupon: boolean
}

const defaults: Config = {
  apiUrl: '/api/v2/',
  imgUrl: '/res/',
  resourceUrl: '/res',
  storageUrl: '/cos',
  chatUrl: '/im',
  videoPlayerUrl: '/sandbox/player/',
  h5url: '',
  shareLogo: '',
  articleHost: 'mp.weixin.qq.com',
  bzgwUrl: '',
  aliAuthUrl: '',
  aliAppId: '',
  icpUrl: 'https://beian.miit.gov.cn/',
  webBridgeHosts: [],
  IMPrefix: 'ZAVADIZA',
  wxxcxGid: '',
  wxxcxType: 'release',
  actWebViewKeyword: 'act',
  oneClickKeys: [],

  tenantId: '',
  embedded: false,
  defaultGameId: '',
  onlyShowDefaultGame: false,
  customHomeView: false,
  disableTabbar: false,
  disableTitle: false,
  disableFollow: false,
  disableDw: false,
  disableMv: true,
  disableWechatLogin: false,

  env: 'production',
  appName: '应用名称',
  servicePayBackUrl: '',
  dwJs: '',
  dwAppidByH5: '',
  dwAppidByMp: '',
  dwXcxAppid: '',
  dwXcxEnv: 'release',
  wxxcxAppid: '',
  customLoginView: false,
  disableCoupon: false,
}

/** Complete before the first page opens. */
export const config: Config = {
  ...defaults,
  ...deployment,
  tenantId: getTenantId(),
  ...getTenantConfig(),
  embedded: getEmbedded(),
}

addTenantListener((tenantId, tenant) => {
  Object.assign(config, tenant, { tenantId })
})
addEmbeddedListener(embedded => {
  config.embedded = embedded
})
