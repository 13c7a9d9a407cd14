import { plugin } from '@shell/container'
import { device } from '@shell/device'
import { storage } from '@shell/storage'
import { identity } from '@/app.config'
import { link } from '@/utils/navigation/link'
import { router } from '@/utils/navigation/routerUtil'
import { http } from '@/utils/network/http'
import { showUpdatePopup } from './wgtUpdatePopup'

/** The package that the user has put off, or the resources that were installed last. */
export const UPDATE_FLAG = 'UPDATE_FLAG'

export interface AppUpdate {
  /** A new app to install, or new resources for the installed one. */
  kind: 'package' | 'resources'
  version: string
}

/** What the server has that is newer than this app, if it can be installed. A browser gets it with the next reload. */
export async function findUpdate(): Promise<AppUpdate | undefined> {
  const { platform, appPlatform } = device
  const installer = plugin('update')
  if (platform === 'other' || !(appPlatform || installer)) return undefined
  const versions = {
    platform,
    appVersion: Number(device.appVersionCode ?? identity.versionCode),
    wgtVersion: Number(identity.versionCode),
  }
  const { data } = await http.post('/appVersion/lastVersion', versions, { showToast: false })
  if (data?.version) return { kind: 'package', version: data.version }
  return data?.wgt_version && installer ? { kind: 'resources', version: data.wgt_version } : undefined
}

/** Offers a new package, and installs new resources at once. Rejects if either can't be fetched. */
export async function checkUpdate() {
  const update = await findUpdate()
  if (!update) return
  const { kind, version } = update
  const flag = kind === 'package' ? version : `resources ${version}`
  if (storage.get(UPDATE_FLAG) === flag) return
  if (kind === 'package') return router.navigateTo(link('/pagesUtil/appUpdate/popup', { version }))
  await plugin('update')?.installResources()
  // Told once: if the restart doesn't bring them, the notice would cover the app at every start.
  storage.set(UPDATE_FLAG, flag)
  await showUpdatePopup()
}
