/** Characters of the icon font: the member programme's mark, which stands first, and its levels from the lowest to the highest. */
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
