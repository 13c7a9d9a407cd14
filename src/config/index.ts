import { deployment } from './deployment'
import { addEmbeddedListener, getEmbedded } from './embedded'
import { addTenantListener, getTenantConfig, getTenantId } from './tenant'

export interface Config {
  env: string
  /** The REST server's base, with a "/" at its end. */
  apiUrl: string
  /** The image host, with a "/" at its end. */
  imgUrl: string
  /** The static resource host, without one. */
  resourceUrl: string
  storageUrl: string
  chatUrl: string
  /** Where our own player of linked videos is; those of the video site need no setting. */
  videoPlayerUrl: string
  /** The mobile web site: shared links begin with it. */
  h5url: string
  shareLogo: string
  /** The host of the official account's articles. */
  articleHost: string
  /** The mobile web site that other apps return to. */
  bzgwUrl: string
  /** Alipay's host for authorisations. */
  aliAuthUrl: string
  servicePayBackUrl: string
  /** The national registry where this site is filed. */
  icpUrl: string
  /** Hosts whose pages may use the in-app web bridge. */
  webBridgeHosts: string[]
  /** A chat user id is this and the gamer id. */
  IMPrefix: string
  dwJs: string
  dwAppidByH5: string
  dwAppidByMp: string
  dwXcxAppid: string
  dwXcxEnv: string
  aliAppId: string
  wxxcxGid: string
  wxxcxAppid: string
  wxxcxType: 'release' | 'trial' | 'develop'
  /** A path whose first part is this word is an activity page. */
  actWebViewKeyword: string
  /** The one-click login service's keys, as issued for the app. */
  oneClickKeys: string[]
  appName: string
  tenantId: string
  embedded: boolean
  defaultGameId: string
  onlyShowDefaultGame: boolean
  customHomeView: string | false
  customLoginView: string | false
  disableTabbar: boolean
  disableCoupon: boolean
  disableTitle: boolean
  disableFollow: boolean
  disableDw: boolean
  disableMv: boolean
  disableWechatLogin: boolean
}

const defaults: Config = {
  env: 'production',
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
  servicePayBackUrl: '',
  icpUrl: 'https://beian.miit.gov.cn/',
  webBridgeHosts: [],
  IMPrefix: 'ZAVADIZA',
  dwJs: '',
  dwAppidByH5: '',
  dwAppidByMp: '',
  dwXcxAppid: '',
  dwXcxEnv: 'release',
  aliAppId: '',
  wxxcxGid: '',
  wxxcxAppid: '',
  wxxcxType: 'release',
  actWebViewKeyword: 'act',
  oneClickKeys: [],
  appName: '应用名称',
  tenantId: '',
  embedded: false,
  defaultGameId: '',
  onlyShowDefaultGame: false,
  customHomeView: false,
  customLoginView: false,
  disableTabbar: false,
  disableCoupon: false,
  disableTitle: false,
  disableFollow: false,
  disableDw: false,
  disableMv: true,
  disableWechatLogin: false,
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
