/** The sandbox's sample video, the mascot hopping for three seconds: `npm run clip` (needs ffmpeg). */
import { spawnSync } from 'node:child_process'
import { fileURLToPath } from 'node:url'
import sharp from 'sharp'
import { at, box, player, spark, svg, TINT } from './drawing.mjs'

const RATE = 12
const frame = step => {
  const hop = Math.abs(Math.sin((step / RATE) * Math.PI))
  const parts = [at(140, 80 - 60 * hop, 1, player()), spark(90, 90, 24 + 20 * hop), spark(390, 150, 44 - 20 * hop)]
  return sharp(Buffer.from(svg(480, 270, box(0, 0, 480, 270, 0, TINT), ...parts).text))
    .png()
    .toBuffer()
}
const frames = await Promise.all(Array.from({ length: 3 * RATE }, (_, step) => frame(step)))

const file = fileURLToPath(new URL('../../sandbox/chat/samples/clip.webm', import.meta.url))
const encoding = ['-c:v', 'libvpx-vp9', '-crf', '45', '-b:v', '0', '-pix_fmt', 'yuv420p', '-fflags', '+bitexact']
const { status, stderr } = spawnSync('ffmpeg', ['-y', '-framerate', String(RATE), '-i', 'pipe:0', ...encoding, file], {
  input: Buffer.concat(frames),
})
if (status) throw new Error(String(stderr))
