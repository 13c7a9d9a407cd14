import type { Config } from './index'

/**
 * Deployment settings. No secrets here: keys belong on the server. By default everything points at the sandbox on the
 * host that served the app.
 */
const host = globalThis.location?.origin ?? 'http://127.0.0.1'
/** The web site: shared links lead there, Alipay returns there, and activities are its pages. */
const site = host

export const deployment: Partial<Config> = {
  apiUrl: `${host}/api/v2/`,
  imgUrl: `${host}/res/`,
  resourceUrl: `${host}/res`,
  storageUrl: `${host}/cos`,
  chatUrl: `${host.replace(/^http/, 'ws')}/im`,
  videoPlayerUrl: `${host}/sandbox/player/`,
  h5url: site,
  shareLogo: `${host}/res/static/img/share_logo.png`,
  bzgwUrl: site,
  aliAuthUrl: `${host}/alipay`,
  servicePayBackUrl: `${site}/pages/mine/mine`,
  IMPrefix: 'ZAVADIZA',
  disableMv: false,
  webBridgeHosts: [new URL(site).host],
}
