export const SECOND = 1000
export const MINUTE = 60 * SECOND
export const HOUR = 60 * MINUTE
export const DAY = 24 * HOUR

/** Scheduled work. */
export interface Timer {
  readonly due: number
  cancel(): void
}

/** Work for a timer, where an error would end the process. */
export const guarded = (work: () => void) => () => {
  try {
    work()
  } catch (error) {
    console.error(error)
  }
}

/**
 * The sandbox's time, in milliseconds: the real time plus however far it has been advanced.
 * Scheduled work runs in the order in which it is due, and sees its due time as `now`.
 */
export function createClock() {
  const queue: { due: number; run: () => void }[] = []
  let offset = 0
  /** Set while time is frozen: during scheduled work and in the past. */
  let fixed: number | undefined
  let timeout: NodeJS.Timeout | undefined
  let isStopped = false

  const now = () => fixed ?? Date.now() + offset

  function arm() {
    clearTimeout(timeout)
    if (isStopped || fixed !== undefined || !queue[0]) return
    // A delay of more than 24 days would overflow and fire at once.
    timeout = setTimeout(guarded(catchUp), Math.min(Math.max(queue[0].due - now(), 1), DAY)).unref()
  }

  function standingAt(time: number, work: () => void) {
    const before = fixed
    fixed = time
    try {
      work()
    } finally {
      fixed = before
      arm()
    }
  }

  /** Runs all work that is due. */
  function catchUp() {
    const end = now()
    while (queue[0] && queue[0].due <= end) {
      const { due, run } = queue.shift()!
      standingAt(due, run)
    }
    arm()
  }

  function at(time: number, run: () => void): Timer {
    const job = { due: Math.max(time, now()), run }
    const index = queue.findLastIndex(other => other.due <= job.due) + 1
    queue.splice(index, 0, job)
    if (index === 0) arm()
    return {
      due: job.due,
      cancel() {
        if (queue.includes(job)) queue.splice(queue.indexOf(job), 1)
      },
    }
  }

  return {
    /** What the seeds date their events from, so that those pass as the days do. */
    startedAt: now(),
    now,
    at,
    after: (delay: number, run: () => void) => at(now() + delay, run),
    /** For countdowns: rounded up, never below 0. */
    secondsUntil: (time: number) => Math.max(0, Math.ceil((time - now()) / SECOND)),
    catchUp,
    advance(duration: number) {
      if (fixed === undefined) offset += duration
      else fixed += duration
      catchUp()
    },
    /**
     * For seeds: plays `story` as if it began `ago` milliseconds ago. In it time only moves by `advance`;
     * afterwards the deadlines between its end and the present are applied.
     */
    past(ago: number, story: () => void) {
      standingAt(now() - ago, story)
      catchUp()
    },
    /** Runs `work` in the present, also when it is called from a past, whose deadlines wait meanwhile. */
    present<Result>(work: () => Result): Result {
      const [before, waiting] = [fixed, queue.splice(0)]
      fixed = undefined
      try {
        return work()
      } finally {
        fixed = before
        queue.unshift(...waiting)
        queue.sort((a, b) => a.due - b.due)
        arm()
      }
    },
    /** Leaves no timer behind. */
    stop() {
      isStopped = true
      arm()
    },
  }
}
export type Clock = ReturnType<typeof createClock>
