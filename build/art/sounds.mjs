/** The short chime of a new order: two bell notes, written by `npm run sounds` (needs ffmpeg). */
import { spawnSync } from 'node:child_process'
import { fileURLToPath } from 'node:url'

const RATE = 44100
const notes = [
  { at: 0, pitch: 1046.5 },
  { at: 0.13, pitch: 1568 },
]
const bell = (pitch, t) =>
  t < 0
    ? 0
    : Math.min(1, t * 200) *
      Math.exp(-6 * t) *
      [1, 0.35, 0.12].reduce((sum, part, i) => sum + part * Math.sin(2 * Math.PI * pitch * (i * 1.5 + 1) * t), 0)
const samples = Int16Array.from(
  { length: RATE * 0.9 },
  (_, i) => 11000 * notes.reduce((sum, { at, pitch }) => sum + bell(pitch, i / RATE - at), 0),
)

const file = fileURLToPath(new URL('../../public/static/app-plus/tip.mp3', import.meta.url))
const { status, stderr } = spawnSync(
  'ffmpeg',
  ['-y', '-f', 's16le', '-ar', String(RATE), '-ac', '1', '-i', 'pipe:0', '-b:a', '64k', '-map_metadata', '-1', file],
  { input: Buffer.from(samples.buffer) },
)
if (status) throw new Error(String(stderr))
