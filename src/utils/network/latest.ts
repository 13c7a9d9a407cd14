import { getCurrentScope, onScopeDispose } from 'vue'

type Running<Result> = Promise<Result> & { questInstance?: { abort(): void } }

/**
 * Wraps a request so that only the newest call settles: calling it again aborts the previous one, whose `await` never
 * continues. `drop` aborts without a new call, as does unmounting the component that created it.
 */
export function latest<Args extends unknown[], Result>(request: (...args: Args) => Promise<Result>) {
  let newest: Running<Result> | undefined

  function drop() {
    const older = newest
    newest = undefined
    older?.questInstance?.abort()
  }

  function call(...args: Args): Promise<Result> {
    drop()
    const current = (newest = request(...args))
    const claimIfNewest = () => {
      if (newest !== current) return false
      newest = undefined
      return true
    }
    return new Promise((resolve, reject) => {
      current.then(
        result => {
          if (claimIfNewest()) resolve(result)
        },
        error => {
          if (claimIfNewest()) reject(error)
        },
      )
    })
  }

  if (getCurrentScope()) onScopeDispose(drop)
  return Object.assign(call, { drop })
}
