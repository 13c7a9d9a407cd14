const MEGABYTE = 1024 * 1024

/** "0.25MB", "1.00GB". */
export function cacheText(bytes: number) {
  const megabytes = bytes / MEGABYTE
  return megabytes < 1024 ? `${megabytes.toFixed(2)}MB` : `${(megabytes / 1024).toFixed(2)}GB`
}
