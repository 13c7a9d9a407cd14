import { tool } from '@/utils/tool'

/** One timer for all players: of quick taps, wherever they fall, only the last one acts. */
export const afterLastTap = tool.debounce((act: () => void) => act(), 200)
