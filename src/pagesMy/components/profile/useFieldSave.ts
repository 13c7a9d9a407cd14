import { useAction } from '@/composables/useAction'
import { view } from '@/utils/ui/viewUtil'

/** What is told of a change to the profile. */
export const changeOf = (field: string) => ({ done: `${field}修改成功`, unsure: `${field}可能已经修改，请先查看` })

/** Saves the field of a sheet. After a failure the sheet stays as it is. */
export function useFieldSave(field: string, onSaved: () => void) {
  const saving = useAction()
  const outcome = changeOf(field)
  return (request: () => Promise<unknown>) =>
    void saving.run(
      request,
      () => {
        void view.showToast(outcome.done)
        onSaved()
      },
      { outcome },
    )
}
