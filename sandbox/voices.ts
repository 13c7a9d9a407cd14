import type { StoredObject } from './storage'
import { createRandom } from './world/random'

const RATE = 16_000
const NOTE_SECONDS = 0.4
/** Semitones of the pentatonic scale, in which any tune sounds friendly. */
const SCALE = [0, 2, 4, 7, 9, 12]

/** A hummed tune as 16-bit samples. */
function hum(seed: number, keynote: number, seconds: number) {
  const random = createRandom(seed + 1)
  const notes = Array.from({ length: Math.ceil(seconds / NOTE_SECONDS) }, () => keynote * 2 ** (random.one(SCALE) / 12))
  let phase = 0
  return Int16Array.from({ length: seconds * RATE }, (_, i) => {
    const time = i / RATE
    const position = time / NOTE_SECONDS
    const vibrato = 1 + 0.01 * Math.sin(2 * Math.PI * 5.5 * time)
    phase += (2 * Math.PI * notes[Math.floor(position)]! * vibrato) / RATE
    const loudness = Math.sqrt(Math.sin(Math.PI * (position % 1))) * Math.min(1, (seconds - time) * 5)
    return 6000 * loudness * (Math.sin(phase) + 0.4 * Math.sin(2 * phase) + 0.15 * Math.sin(3 * phase))
  })
}

function wavHeader(dataSize: number) {
  const header = Buffer.alloc(44)
  header.write('RIFF', 0)
  header.writeUInt32LE(36 + dataSize, 4)
  header.write('WAVEfmt ', 8)
  header.writeUInt32LE(16, 16)
  header.writeUInt16LE(1, 20) // PCM
  header.writeUInt16LE(1, 22) // mono
  header.writeUInt32LE(RATE, 24)
  header.writeUInt32LE(RATE * 2, 28)
  header.writeUInt16LE(2, 32)
  header.writeUInt16LE(16, 34)
  header.write('data', 36)
  header.writeUInt32LE(dataSize, 40)
  return header
}

/** The voice with a key like "gen/voice/7_F_5.wav" (seed, sex, seconds); nothing for a key that names none. */
export function generateVoice(key: string): StoredObject | undefined {
  const [, seed, sex, seconds] = /^gen\/voice\/(\d{1,9})_([MF])_([1-9])\.wav$/.exec(key) ?? []
  if (!seed) return undefined
  const samples = hum(Number(seed), sex === 'F' ? 262 : 147, Number(seconds))
  return { body: new Blob([wavHeader(samples.byteLength), samples]), type: 'audio/wav', etag: `"${key}"`, metadata: {} }
}
