const asText = (value: unknown) => (typeof value === 'string' || typeof value === 'number' ? String(value) : '')
const finite = (value: number) => (Number.isFinite(value) ? value : 0)

function read(value: unknown, shape: unknown): unknown {
  if (shape === null) return value
  if (typeof shape === 'string') return asText(value)
  if (typeof shape === 'number') return finite(Number(asText(value)))
  if (typeof shape === 'boolean') return value === true
  if (Array.isArray(shape)) return Array.isArray(value) ? value.map(item => read(item, shape[0])) : []
  const record: Record<string, unknown> = typeof value === 'object' ? { ...value } : {}
  return Object.fromEntries(Object.entries(shape ?? {}).map(([name, field]) => [name, read(record[name], field)]))
}

/**
 * Anybody can send any JSON. This reads the fields that `shape` names, each with the type that it has there (a list by
 * its first item); what is missing or of another type is empty. A field that is `null` in the shape is left unchecked.
 */
export const conform = <Shape extends object>(value: unknown, shape: Shape) => read(value, shape) as Shape
