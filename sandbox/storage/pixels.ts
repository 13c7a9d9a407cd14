/** Its segments, up to the one with the size. Like a browser, this steps over whatever else lies between them. */
function inJpeg(file: Buffer): number {
  for (let at = 2; at < file.length;) {
    const marker = file[at] === 0xff ? file[at + 1]! : 0
    if (marker < 0xc0 || marker === 0xff) at++
    else if (marker < 0xd0 && ![0xc4, 0xc8, 0xcc].includes(marker))
      return file.readUInt16BE(at + 5) * file.readUInt16BE(at + 7)
    else at += marker >= 0xd0 && marker <= 0xd9 ? 2 : 2 + file.readUInt16BE(at + 2)
  }
  return 0
}

function inPng(file: Buffer): number {
  const at = file.indexOf('IHDR')
  return file.readUInt32BE(at + 4) * file.readUInt32BE(at + 8)
}

/** Browsers enlarge the picture if its first frame is larger. */
function inGif(file: Buffer): number {
  const colors = file[10]!
  let at = 13 + (colors & 0x80 ? 6 << (colors & 7) : 0)
  while (file[at] === 0x21) {
    at += 2
    while (file[at]) at += file[at]! + 1
    at++
  }
  const [width, height] = [file.readUInt16LE(at + 5), file.readUInt16LE(at + 7)]
  return Math.max(width, file.readUInt16LE(6)) * Math.max(height, file.readUInt16LE(8))
}

function inWebp(file: Buffer): number {
  const kind = file.toString('latin1', 12, 16)
  if (kind === 'VP8X') return (file.readUIntLE(24, 3) + 1) * (file.readUIntLE(27, 3) + 1)
  if (kind === 'VP8 ') return (file.readUInt16LE(26) & 0x3fff) * (file.readUInt16LE(28) & 0x3fff)
  const sides = file.readUInt32LE(21)
  return ((sides & 0x3fff) + 1) * (((sides >> 14) & 0x3fff) + 1)
}

function inBmp(file: Buffer): number {
  const header = file.readUInt32LE(14)
  if (header === 12) return file.readUInt16LE(18) * file.readUInt16LE(20)
  return Math.abs(file.readInt32LE(18) * file.readInt32LE(22))
}

/** Each size has its version, 0, after its name: in megabytes of pixels, the name alone comes up by chance. */
const SIZE = 'ispe\0'

/** The largest of its tiles and previews, and the whole. */
function inAvif(file: Buffer): number {
  let most = 0
  for (let at = file.indexOf(SIZE); at >= 0; at = file.indexOf(SIZE, at + 4))
    most = Math.max(most, file.readUInt32BE(at + 8) * file.readUInt32BE(at + 12))
  return most
}

const formats: [begin: RegExp, pixels: (file: Buffer) => number][] = [
  [/^\xff\xd8\xff/, inJpeg],
  [/^\x89PNG/, inPng],
  [/^GIF8/, inGif],
  [/^RIFF....WEBP/s, inWebp],
  // A text may begin with "BM" too, but not go on like this.
  [/^BM.{13}\p{Cc}{3}/su, inBmp],
  [/^....ftyp.*(avif|avis|heic|heix|mif1)/s, inAvif],
]

/** What phones write before the size, such as previews and depths, is far shorter. */
const HEAD = 8 * 2 ** 20

/** How many pixels a picture says it has; 0 for another file, or a broken picture. */
export async function pixelsIn(file: Blob): Promise<number> {
  const begin = Buffer.from(await file.slice(0, 64).arrayBuffer()).toString('latin1')
  const [, pixels] = formats.find(([start]) => start.test(begin)) ?? []
  if (!pixels) return 0
  try {
    const known = pixels(Buffer.from(await file.slice(0, HEAD).arrayBuffer()))
    if (known) return known
  } catch {
    // It ends before it tells.
  }
  return file.size > HEAD ? Infinity : 0
}
