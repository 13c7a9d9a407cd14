import { config } from '@/config'
import { userStorage } from '@/utils/storage/userStorage'

export const isViewer = (gamerId: string) => gamerId === String(userStorage.userId)

/** The same for a chat user id. */
export const isViewerInChat = (userID: string) => isViewer(userID.split(config.IMPrefix)[1] ?? '')
