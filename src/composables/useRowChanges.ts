import { toRaw, watch, type Ref } from 'vue'

const askedAt = new WeakMap<object, number>()
/** For `PagedList`: when the request for these rows was sent. */
export const markAsked = (rows: object, time: number) => void askedAt.set(toRaw(rows), time)

/**
 * What is done to the rows of a `PagedList` while it loads would be undone by an answer that was written before. The
 * returned function makes a change at once, and again to rows that were asked for earlier: the second time it must do
 * nothing that is done already. `since` is for a change that another request has brought: when that was sent.
 */
export function useRowChanges<Row>(rows: Ref<Row[]>) {
  let changes: { since: number; apply: () => void }[] = []
  watch(rows, () => {
    const asked = askedAt.get(toRaw(rows.value))
    if (asked === undefined) return
    changes = changes.filter(({ since }) => since >= asked)
    for (const { apply } of changes) apply()
  })

  return (apply: () => void, since = performance.now()) => {
    apply()
    changes.push({ since, apply })
  }
}
