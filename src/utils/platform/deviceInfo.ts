import { launchOptions } from '@shell/app'
import { device } from '@shell/device'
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

export async function getDeviceInfo(): Promise<DeviceInfo> {
  if (filled) return info
  filled = true
  const { platform, brand, model } = device
  return Object.assign(info, {
    channelSource: launchOptions.query.channelSource || info.channelSource,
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
}
