import { storage } from '@shell/storage'

const KEY = 'teen_mode'

/** Belongs to the phone, not to a login, and outlasts both. */
export const getTeenMode = () => storage.get<boolean>(KEY) ?? false
export const setTeenMode = (on: boolean) => storage.set(KEY, on)
