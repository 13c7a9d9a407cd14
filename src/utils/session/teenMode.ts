import { shallowRef } from 'vue'
import { storage } from '@shell/storage'
import { session } from './session'

const KEY = 'teen_mode'
const read = () => storage.get<string[]>(KEY) ?? []

/** The gamers who have youth mode on, on this device. */
const gamers = shallowRef(read())

/** On for the gamer who has set it, and while nobody is logged in. */
export function getTeenMode(): boolean {
  const user = session.isLogin() ? session.userInfo() : null
  return user ? gamers.value.includes(String(user.gamerId)) : gamers.value.length > 0
}

/** Pass the `gamerId` after an `await`: somebody else may have logged in meanwhile. */
export function setTeenMode(on: boolean, gamerId = session.userInfo()?.gamerId) {
  const id = String(gamerId)
  const others = read().filter(one => one !== id)
  gamers.value = on ? [...others, id] : others
  storage.set(KEY, gamers.value)
}

/** Another browser tab has switched it. */
export const onTeenModeOfOtherTab = (changed: () => void) =>
  storage.onOtherTab([KEY], () => {
    gamers.value = read()
    changed()
  })
