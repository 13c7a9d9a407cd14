/** The sandbox's two clips, in which the mascot hops over the hills: `npm run videos` (needs ffmpeg). */
import { spawnSync } from 'node:child_process'
import { fileURLToPath } from 'node:url'
import sharp from 'sharp'
import { at, box, circle, player, spark, svg, TINT } from './drawing.mjs'

const RATE = 20
const SECONDS = 6

function frame(width, height, time) {
  const background = height * 0.8
  const hop = Math.abs(Math.sin(Math.PI * time)) * 70
  const passing = (gap, speed, draw) =>
    Array.from({ length: Math.ceil(width / gap) + 2 }, (_, i) => draw(i * gap - ((time * speed) % gap))).join('')
  return svg(
    width,
    height,
    box(0, 0, width, height, 0, '#CFEBFB'),
    circle(width * 0.8, height * 0.2, 40, TINT),
    passing(240, 40, x => box(x - 50, height * 0.26, 100, 30, 15, '#fff')),
    passing(240, 80, x => circle(x, background + 70, 150, '#A5DFA8')),
    box(0, background, width, height - background, 0, '#6CC47C'),
    passing(160, 160, x => (x > width * 0.3 ? spark(x + 20, background - 130, 34, '#FF9723') : '')),
    at(width * 0.3 - 60, background - 102 - hop, 0.6, player()),
  )
}

for (const [name, [width, height]] of Object.entries({ wide: [640, 360], tall: [360, 640] })) {
  const frames = await Promise.all(
    Array.from({ length: RATE * SECONDS }, (_, i) =>
      sharp(Buffer.from(frame(width, height, i / RATE).text))
        .removeAlpha()
        .raw()
        .toBuffer(),
    ),
  )
  const file = fileURLToPath(new URL(`../../sandbox/videos/${name}.mp4`, import.meta.url))
  const from = `-f rawvideo -pix_fmt rgb24 -s ${width}x${height} -r ${RATE} -i pipe:0`
  const to = '-c:v libx264 -preset veryslow -crf 32 -pix_fmt yuv420p -movflags +faststart -map_metadata -1'
  const { status, stderr } = spawnSync('ffmpeg', ['-y', ...`${from} ${to}`.split(' '), file], {
    input: Buffer.concat(frames),
  })
  if (status !== 0) throw new Error(String(stderr))
}
