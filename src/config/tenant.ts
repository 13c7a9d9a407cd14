import { storage } from '@shell/storage'
import type { LaunchOptions } from '@shell/app'
import type { Config } from './index'

/** What a partner's own edition of the app sets. */
export type TenantConfig = Pick<
  Config,
  | 'defaultGameId'
  | 'onlyShowDefaultGame'
  | 'customHomeView'
  | 'customLoginView'
  | 'disableTabbar'
  | 'disableCoupon'
  | 'disableTitle'
  | 'disableFollow'
  | 'disableDw'
  | 'disableMv'
  | 'disableWechatLogin'
>

const companion = (defaultGameId: string): TenantConfig => ({
  defaultGameId,
  onlyShowDefaultGame: true,
  customHomeView: 'embedIndex',
  customLoginView: 'mvAuth',
  disableTabbar: true,
  disableCoupon: true,
  disableTitle: true,
  disableFollow: true,
  disableDw: true,
  disableMv: true,
  disableWechatLogin: true,
})

/** One entry per partner game: "MV" and the game's id. */
export const tenantConfig: Record<string, TenantConfig> = {
  MV9896281538: companion('9896281538'),
  MV3785593558: companion('3785593558'),
}

type TenantListener = (tenantId: string, config: TenantConfig | undefined) => void
const listeners: TenantListener[] = []

// No edition is applied yet: the next two do nothing, and nothing reads the table above.
export function initTenant(_options: LaunchOptions) {}
export function setTenantId(_tenantId: string) {}
export const getTenantId = () => storage.get<string>('tenantId') ?? ''
export const getTenantConfig = (): TenantConfig | undefined => undefined
export const addTenantListener = (listener: TenantListener) => {
  listeners.push(listener)
}
