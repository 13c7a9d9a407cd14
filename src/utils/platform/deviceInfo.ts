import { launchOptions } from '@shell/app'
import { device } from '@shell/device'
import { tabStorage } from '@shell/storage'
import { identity } from '@/app.config'

export interface DeviceInfo {
  channelSource: string
  containerType: string
  clientType: string
  platform: string
  deviceId: string
  clientInfo: string
  appVersion: string
  appVersionCode: string
  phoneBrand: string
  phoneModel: string
}

/** A singleton, shared by reference. */
const info: DeviceInfo = {
  channelSource: 'DEFAULT_DEFAULT',
  containerType: '',
  clientType: '',
  platform: '',
  deviceId: '',
  clientInfo: '',
  appVersion: '',
  appVersionCode: '',
  phoneBrand: '',
  phoneModel: '',
}
let filled = false

const CAMPAIGN = 'channelSource'

/** The campaign whose link has opened the app. A reload is no new start: phones do it by themselves, to save memory. */
function findCampaign() {
  const { channelSource } = launchOptions.query
  if (channelSource || !history.state) tabStorage.set(CAMPAIGN, channelSource)
  return tabStorage.get<string>(CAMPAIGN)
}

export async function getDeviceInfo(): Promise<DeviceInfo> {
  if (filled) return info
  filled = true
  const { platform, brand, model } = device
  return Object.assign(info, {
    channelSource: findCampaign() || info.channelSource,
    containerType: 'APP',
    clientType: { android: 'A', ios: 'I', other: 'O' }[platform],
    platform,
    deviceId: device.id,
    clientInfo: `${`${brand} ${model}`.trim()} ${device.userAgent}`,
    appVersion: device.appVersion ?? identity.version,
    appVersionCode: device.appVersionCode ?? identity.versionCode,
    phoneBrand: brand,
    phoneModel: model,
  })
}

export const setChannelSource = (channelSource: string) => {
  info.channelSource = channelSource
  tabStorage.set(CAMPAIGN, channelSource)
}
