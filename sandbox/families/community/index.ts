import type { Family } from '../../app'
import { home } from './home'
import { posts } from './posts'
import { publish } from './publish'

/** The community: posts, the people behind them, and the pages they are found on. */
export const community: Family[] = [posts, publish, home]
