import { config } from '@/config'
import { userStorage } from '@/utils/storage/userStorage'

export const isViewer = (gamerId: string) => gamerId === String(userStorage.userId)

const gamerIdOf = (userID: string) => userID.split(config.IMPrefix)[1] ?? ''

/** The same for a chat user id. */
export const isViewerInChat = (userID: string) => isViewer(gamerIdOf(userID))

/** False for official accounts, which have no gamer id or one that begins with 0. */
export const isPlayer = (userID: string) => /^[^0]/.test(gamerIdOf(userID))
