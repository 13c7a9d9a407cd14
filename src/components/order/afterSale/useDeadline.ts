import { computed, reactive, ref } from 'vue'
import { useCountdown } from '@/composables/useCountdown'
import { useResource } from '@/composables/useResource'
import { durationText, endTimeIn } from '@/utils/time/timeLeft'

/** Resolves with a record that holds the seconds left, or with nothing if the server didn't say. */
export type LoadDeadline = () => Promise<{ seconds?: number | string } | undefined>

/** The time left for a form. A deadline that is unknown has not passed. */
export function useDeadline(load: LoadDeadline, enabled?: () => boolean) {
  const endTime = ref<number>()
  const request = useResource(async () => ({ data: await load() }), {
    enabled,
    onLoaded: data => (endTime.value = data && endTimeIn(Number(data.seconds) || 0)),
  })
  const seconds = useCountdown(() => endTime.value)

  return reactive({
    text: computed(() => durationText(seconds.value)),
    hasPassed: computed(() => endTime.value !== undefined && !seconds.value),
    hasFailed: computed(() => request.state !== 'loading' && !request.data),
    isGone: computed(() => request.state === 'gone'),
    retry: request.reload,
    refresh: request.refresh,
  })
}

export type Deadline = ReturnType<typeof useDeadline>
