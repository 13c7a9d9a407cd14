import { tool } from '@/utils/tool'

/** One debounce for all players: of rapid taps on any of them, only the last counts. */
export const afterLastTap = tool.debounce((act: () => void) => act(), 200)
