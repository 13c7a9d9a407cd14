import { plugin } from '@shell/container'
import { device } from '@shell/device'
import { storage } from '@shell/storage'
import { identity } from '@/app.config'
import { link } from '@/utils/navigation/link'
import { router } from '@/utils/navigation/routerUtil'
import { http } from '@/utils/network/http'
import { showUpdatePopup } from './wgtUpdatePopup'

/** The version that the user has put off. */
export const UPDATE_FLAG = 'UPDATE_FLAG'

export interface AppUpdate {
  /** A new app to install, or new resources for the installed one. */
  kind: 'package' | 'resources'
  version: string
}

/** What the server has that is newer than this app. Only phones can install it. */
export async function findUpdate(): Promise<AppUpdate | undefined> {
  const { platform } = device
  if (platform === 'other') return undefined
  const versions = {
    platform,
    appVersion: Number(device.appVersionCode ?? identity.versionCode),
    wgtVersion: Number(identity.versionCode),
  }
  const { data } = await http.post('/appVersion/lastVersion', versions, { showToast: false })
  if (data?.version) return { kind: 'package', version: data.version }
  return data?.wgt_version ? { kind: 'resources', version: data.wgt_version } : undefined
}

/** Offers a new package, and installs new resources at once. Rejects if either can't be fetched. */
export async function checkUpdate() {
  const update = await findUpdate()
  if (update?.kind === 'resources') {
    await plugin('update')?.installResources()
    await showUpdatePopup()
  } else if (update && storage.get(UPDATE_FLAG) !== update.version)
    router.navigateTo(link('/pagesUtil/appUpdate/popup', { version: update.version }))
}
