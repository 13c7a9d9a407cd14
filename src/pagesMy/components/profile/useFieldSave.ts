import { useAction } from '@/composables/useAction'
import { view } from '@/utils/ui/viewUtil'

/** Saves the field of a sheet, then says `success`. After a failure the sheet stays as it is. */
export function useFieldSave(success: string, onSaved: () => void) {
  const saving = useAction()
  return (request: () => Promise<unknown>) =>
    void saving.run(request, () => {
      void view.showToast(success)
      onSaved()
    })
}
