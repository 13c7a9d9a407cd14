import { getCurrentScope, onScopeDispose } from 'vue'

type Running<Answer> = Promise<Answer> & { questInstance?: { abort(): void } }

/**
 * Only the newest answer counts. Wraps a call: when it is made again, the older request is given up and its answer
 * never arrives, so that what stands behind an `await` runs for the newest call only.
 * `drop` gives up without asking anew. Made in a component, it ends with the component.
 */
export function latest<Args extends unknown[], Answer>(ask: (...args: Args) => Promise<Answer>) {
  let newest: Running<Answer> | undefined

  function drop() {
    const older = newest
    newest = undefined
    older?.questInstance?.abort()
  }

  function call(...args: Args): Promise<Answer> {
    drop()
    const mine = (newest = ask(...args))
    const arrives = () => {
      if (newest !== mine) return false
      newest = undefined
      return true
    }
    return new Promise((resolve, reject) => {
      mine.then(
        answer => {
          if (arrives()) resolve(answer)
        },
        error => {
          if (arrives()) reject(error)
        },
      )
    })
  }

  if (getCurrentScope()) onScopeDispose(drop)
  return Object.assign(call, { drop })
}
