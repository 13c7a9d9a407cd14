import type { Gamer } from '../../world/people'

/** Nobody takes orders before buyers can see and hear who they are. */
export const hasCompleteProfile = (gamer: Gamer) =>
  [
    gamer.tagIds,
    gamer.signature,
    gamer.sex,
    gamer.coverImg,
    gamer.backgroundImgs,
    gamer.skillImgs,
    gamer.voiceFile,
  ].every(field => field?.length)
