import { inputOf, type Input } from './input'
import { Refusal } from './reply'

type Action = (id: string, input: Input) => void

/** What the platform's staff can do: POST /sandbox/staff/<area>/<id>/<action>, with a JSON body if it needs one. */
export function createStaff() {
  const areas = new Map<string, Map<string, Action>>()
  return {
    register(area: string, actions: Record<string, Action>) {
      areas.set(area, new Map(Object.entries(actions)))
    },
    /** The actions of each area. */
    list: () => Object.fromEntries([...areas].map(([area, actions]) => [area, [...actions.keys()]])),
    act(area: string, id: string, action: string, body: Input['all'] = {}) {
      const run = areas.get(area)?.get(action)
      if (!run) throw new Refusal('staff.unknown', `Staff cannot "${action}" in "${area}": see GET /sandbox/staff`)
      run(id, inputOf(body))
    },
  }
}
export type Staff = ReturnType<typeof createStaff>
