/** An empty filter lets everything pass. */
export const matches = (filter: string, value: string | undefined) => !filter || filter === value

/** Whatever the case. */
export const contains = (text: string, keyword: string) => text.toLowerCase().includes(keyword.toLowerCase())
