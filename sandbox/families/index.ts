import type { Family } from '../app'

/** One file a path family; a new one is added here. */
export const families: Family[] = []
