/**
 * The colours behind the numbered classes. Screens call them by number (`fontc3`, `bgc28`),
 * so an entry keeps its number for good and a new colour takes the next free one.
 */
export const textColours: Record<number, string> = {
  1: '#242424', // main text
  2: '#fff',
  3: '#8e8e93', // secondary text
  4: '#666',
  5: '#999',
  6: '#ed545f', // alerts, deletion
  7: '#ee3e40',
  8: '#fc3939', // liked
  9: '#ff4515',
  10: '#396299', // topics and links
  11: '#000',
  12: '#bdbdc8', // faint text
  13: '#d1d1d1',
  14: '#ff951f',
  15: '#fba31e',
  16: '#ff525e',
  17: '#5866fe',
  18: '#00c8aa',
  19: '#fbd11e', // the brand
  20: '#ffdf3c',
  21: '#ff8810',
  22: '#ff7d32',
  23: '#feb010',
  24: '#8f5f2f',
  25: '#ffe8be',
  26: '#21ddd5',
  27: '#679ce1',
  28: '#ff9723', // amounts
  29: '#ff678f',
  30: '#5fc7f4',
  31: '#65e4a1',
  32: '#ffb236',
  33: '#a5a5a5',
  34: '#6a6a6a',
  35: '#333',
}

export const grounds: Record<number, string> = {
  1: '#fff',
  2: '#242424',
  3: '#fbd11e', // the brand
  4: 'linear-gradient(90deg, #ffdf3c, #fbd11e)', // buttons
  5: '#f1f1f1',
  6: '#f7f8fa',
  7: 'rgba(0, 0, 0, .08)', // disabled
  8: '#ed545f',
  9: '#ff9723',
  10: 'linear-gradient(90deg, #ff524c, #ff9320)', // service actions
  11: '#000',
  12: 'rgba(0, 0, 0, .6)',
  13: 'rgba(0, 0, 0, .35)',
  14: 'rgba(0, 0, 0, .04)',
  15: 'rgba(255, 255, 255, .95)',
  16: 'rgba(255, 255, 255, .5)',
  17: 'rgba(255, 255, 255, .1)',
  18: '#fffbf2',
  19: '#fef7ef',
  20: '#fff4e0',
  21: '#ffe99d',
  22: '#fff0f1',
  23: '#edf4ff',
  24: '#e9fbf9',
  25: '#e3e3e3',
  26: '#d1d1d1',
  27: '#bdbdc8',
  28: '#f7f9fa', // the page
  29: '#ff4515',
  30: '#fc3939',
  31: '#396299',
  32: '#5866fe',
  33: '#21ddd5',
  34: '#5fc7f4',
  35: '#ff678f',
  36: 'linear-gradient(90deg, #ffe8be, #f5d0b8)', // benefit cards
  37: 'linear-gradient(90deg, #3a3a3c, #242424)',
  38: 'linear-gradient(180deg, #fff4e0, #fff)',
  39: 'linear-gradient(180deg, #fff, #f7f9fa)',
  40: 'linear-gradient(180deg, transparent, rgba(0, 0, 0, .6))', // under text on a picture
  41: 'linear-gradient(90deg, #65e4a1, #21ddd5)',
}

export const edges: Record<number, string> = {
  1: '#d1d1d1',
  2: '#e3e3e3',
  3: '#bdbdc8',
  4: '#fbd11e',
  5: '#fba31e',
  6: '#ed545f',
  7: 'rgba(0, 0, 0, .08)',
  8: '#242424',
}

export const shadows: Record<number, string> = {
  1: '0 2rpx 8rpx rgba(0, 0, 0, .08)',
  2: '0 4rpx 16rpx rgba(0, 0, 0, .08)',
  3: '0 8rpx 32rpx rgba(0, 0, 0, .12)',
  4: '0 -4rpx 16rpx rgba(0, 0, 0, .06)',
}

export const textShadows: Record<number, string> = {
  1: '0 2rpx 4rpx rgba(0, 0, 0, .4)',
  2: '0 0 8rpx rgba(0, 0, 0, .6)',
}
