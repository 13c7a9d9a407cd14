import type { Config } from './index'

/**
 * Where this build lives and what it may do. Nothing secret stands here: keys belong to the server.
 * As it is, everything points at the services that come with the project, on the host that served the app.
 */
const host = globalThis.location?.origin ?? 'http://127.0.0.1'

export const deployment: Partial<Config> = {
  apiUrl: `${host}/api/v2/`,
  imgUrl: `${host}/res/`,
  resourceUrl: `${host}/res`,
  storageUrl: `${host}/cos`,
  chatUrl: `${host.replace(/^http/, 'ws')}/im`,
  h5url: host,
  shareLogo: `${host}/res/static/img/share_logo.png`,
  bzgwUrl: `${host}/gateway/`,
  servicePayBackUrl: `${host}/pages/mine/mine`,
  IMPrefix: 'ZAVADIZA',
  dwXcxEnv: 'release',
  webBridgeHosts: [new URL(host).host],
}
