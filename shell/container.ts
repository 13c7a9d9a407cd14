/**
 * The API that a native container injects. In a plain browser every plug-in is absent and web APIs are the fallback.
 */

/** `code` is "succ" on success. */
export interface PluginResult<T = unknown> {
  code: string | number
  data?: T
}

export interface PushPlugin {
  /** Extras of the notification that was tapped, as JSON text. */
  getNotificationExtras(): Promise<PluginResult<string>>
  setRegistrationId(id: string): Promise<PluginResult>
  register(): void
  unregister(): void
  /** Android: whether notifications show on the lock screen and as banners. 0 cannot tell, 1 yes, 2 no. */
  lockScreenPermission?(): Promise<0 | 1 | 2>
}

export interface OneClickResult {
  resultCode: string
  token?: string
  result?: { isChecked?: boolean }
}

/** The phone-number authentication service with its own page. */
export interface OneClickPlugin {
  setAuthSDKInfo(key: string): void
  accelerateLoginPage(timeout: number, done: (result: OneClickResult) => void): void
  getLoginToken(
    timeout: number,
    config: unknown,
    result: (result: OneClickResult) => void,
    event: (event: OneClickResult) => void,
    other: () => void,
  ): void
  quitLoginPage(): void
}

/** The partner club's app. */
export interface PartnerClubPlugin {
  login(done: (result: PluginResult<{ authCode: string }>) => void): void
  auth(done: (result: PluginResult<{ authCode: string }>) => void): void
  getLastAuthCode(done: (result: PluginResult<string>) => void): void
  openDwPage(link: string): void
}

export interface ShareCard {
  provider: string
  scene: string
  type: number
  title: string
  summary: string
  imageUrl: string
  href: string
  [more: string]: unknown
}

export interface WeChatPlugin {
  /** A login code, without asking for the profile. */
  login(): Promise<{ code: string }>
  pay(order: Record<string, string>): Promise<unknown>
  share(card: ShareCard): Promise<unknown>
  launchMiniProgram(program: { id: string; type: number; path: string }): Promise<unknown>
}

export interface AlipayPlugin {
  pay(order: string): Promise<unknown>
}

export interface AppleTransaction {
  transactionIdentifier: string
  transactionReceipt: string
  transactionState: number | string
  [more: string]: unknown
}
export interface AppleOrder {
  productid: string
  quantity: number
  manualFinishTransaction: boolean
}

export interface ApplePlugin {
  signIn(): Promise<{ identityToken: string; openId: string; [more: string]: unknown }>
  /** The in-app purchase channel; absent where the store can't be reached. */
  store?: {
    loadProduct(id: string): Promise<unknown>
    pay(order: AppleOrder): Promise<AppleTransaction>
    restore(): Promise<AppleTransaction[]>
    finish(transaction: AppleTransaction): Promise<unknown>
  }
}

export interface PermissionsPlugin {
  /** Android's API level. */
  apiLevel: number
  /** Android: requests all permissions at once. */
  request(names: string[]): Promise<{ granted: string[]; deniedPresent: string[]; deniedAlways: string[] }>
  /** Android: reports when the system's permission prompt opens and closes. */
  onRequest(handler: (phase: 'start' | 'end', names: string[]) => void): void
  /** "authorized", "denied" or "not determined" by kind. Android reports `notificationAuthorized` only. */
  authorisations(): Promise<Record<string, string>>
  openSettings(kind: 'app' | 'notification'): void
}

/** The phone's code scanner: camera only, QR codes only. */
export interface ScannerPlugin {
  scan(): Promise<string>
}

export interface Plugins {
  scanner: ScannerPlugin
  push: PushPlugin
  crash: { init(): void }
  /** Installs what is newer than the running app. New resources are used from the next start on. */
  update: { installPackage(): Promise<unknown>; installResources(): Promise<unknown> }
  oneClick: OneClickPlugin
  partnerClub: PartnerClubPlugin
  wechat: WeChatPlugin
  alipay: AlipayPlugin
  apple: ApplePlugin
  permissions: PermissionsPlugin
}

export interface Container {
  platform?: 'android' | 'ios'
  deviceId?: string
  brand?: string
  model?: string
  appVersion?: string
  appVersionCode?: string
  /** The channel through which the app was installed. */
  installChannel?: string
  /** Height in px that the system's status bar takes. */
  statusBarHeight?: number
  /** The arguments passed by the app or system that launched this one. */
  launchArguments?: string
  plugins?: Partial<Plugins>
  /** Stores a file permanently and returns its path. */
  saveFile?(content: Blob, name: string): Promise<string>
  /** Shows a file in the phone's document viewer. */
  openDocument?(content: Blob, name: string): Promise<void>
  /** The files that the system keeps for this app and can fetch again. */
  cache?: { size(): Promise<number>; clear(): Promise<void> }
  setUserAgent?(text: string): void
  /** Opens another app by its link. False if it isn't installed; Android finds it by its package name. */
  openApp?(url: string, packageName: string): Promise<boolean>
  /** A short message above the system's own pages. */
  showToast?(text: string): void
  setStatusBarText?(colour: 'white' | 'black'): void
  setBadge?(count: number): void
  closeSplash?(): void
  exit?(): void
  restart?(): void
}

declare global {
  interface Window {
    phoneContainer?: Container
  }
}

export const container: Container = globalThis.window?.phoneContainer ?? {}

/** Undefined when the plug-in is absent, which every caller must handle. */
export const plugin = <Name extends keyof Plugins>(name: Name): Plugins[Name] | undefined => container.plugins?.[name]

/** Registers or removes a plug-in: for containers that load late, the sandbox and tests. */
export function providePlugin<Name extends keyof Plugins>(name: Name, value: Plugins[Name] | undefined) {
  container.plugins = { ...container.plugins, [name]: value }
}
