import { storage } from '@shell/storage'

const KEY = 'teen_mode'

/** A device setting, independent of the login. */
export const getTeenMode = () => storage.get<boolean>(KEY) ?? false
export const setTeenMode = (on: boolean) => storage.set(KEY, on)
