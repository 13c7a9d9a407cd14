/** Icon font characters: the member programme's logo, then its levels from lowest to highest. */
export const memberLevelGlyphs: Partial<Record<string, string>> = {
  MV: '\ue686',
  M1: '\ue683',
  M2: '\ue680',
  V1: '\ue685',
  V2: '\ue682',
  V3: '\ue684',
  V4: '\ue681',
  V5: '\ue67f',
}
