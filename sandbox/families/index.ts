import type { Family } from '../app'
import { accountSecurity } from './accountSecurity'
import { applePay } from './applePay'
import { community } from './community'
import { gamer } from './gamer'
import { gamerCenter } from './gamerCenter'
import { games } from './games'
import { im } from './im'
import { members } from './members'
import { passport } from './passport'
import { support } from './support'
import { texts } from './texts'
import { upload } from './upload'
import { visits } from './visits'

/** One file a path family; a new one is added here. */
export const families: Family[] = [
  passport,
  accountSecurity,
  gamer,
  gamerCenter,
  members,
  games,
  texts,
  upload,
  visits,
  im,
  support,
  applePay,
  ...community,
]
