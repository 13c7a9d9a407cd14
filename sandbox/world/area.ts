import type { World, WorldOptions } from '.'

/**
 * The state of each area of the world, reached as `world.<name>`. A `*.area.ts` file adds its own:
 *
 *   declare module '../area' {
 *     interface Areas {
 *       shop: Shop
 *     }
 *   }
 *   export default defineArea('shop', world => ({ ... }))
 */
export interface Areas {}

export interface Area {
  name: string
  create: (world: World, options: WorldOptions) => unknown
}

export const defineArea = <Name extends keyof Areas>(
  name: Name,
  create: (world: World, options: WorldOptions) => Areas[Name],
): Area => ({ name, create })

/** Seeds every area. One that reads another while it is seeded gets that one seeded first. */
export function addAreas<Base extends Omit<World, keyof Areas>>(base: Base, areas: Area[], options: WorldOptions) {
  const world = base as Base & Areas
  for (const { name, create } of areas) {
    let isSeeding = false
    Object.defineProperty(world, name, {
      configurable: true,
      enumerable: true,
      get() {
        if (isSeeding) throw new Error(`The seeds of "${name}" depend on themselves`)
        isSeeding = true
        // It may be read for the first time while another area plays its past.
        const value = world.clock.present(() => create(world, options))
        Object.defineProperty(world, name, { value })
        return value
      },
    })
  }
  for (const { name } of areas) Reflect.get(world, name)
  return world
}
