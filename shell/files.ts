/**
 * Temporary files of this run. A path works wherever an address does (pictures, players)
 * and ends in the file's name, so that its extension can be read from it.
 */
export interface LocalFile { path: string; name: string; size: number; type: string }

const files = new Map<string, Blob>()

export function keepFile(blob: Blob, name = (blob as File).name ?? 'file'): LocalFile {
  const path = `${URL.createObjectURL(blob)}#/${encodeURIComponent(name)}`
  files.set(path, blob)
  return { path, name, size: blob.size, type: blob.type }
}

/** The content behind a path: one of our own, or anything that can be fetched. */
export async function readFile(path: string): Promise<Blob> {
  return files.get(path) ?? (await fetch(path)).blob()
}

export function dropFile(path: string) {
  if (files.delete(path)) URL.revokeObjectURL(path.split('#')[0]!)
}
