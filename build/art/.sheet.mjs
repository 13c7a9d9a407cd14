import sharp from 'sharp'
const [out, ...files] = process.argv.slice(2)
const W = 300,
  H = 650,
  per = 6
const tiles = await Promise.all(
  files.map(async (f, i) => ({
    input: await sharp(f).resize(W, H, { fit: 'contain', background: '#888' }).png().toBuffer(),
    left: (i % per) * (W + 8),
    top: Math.floor(i / per) * (H + 8),
  })),
)
await sharp({
  create: { width: per * (W + 8), height: Math.ceil(files.length / per) * (H + 8), channels: 3, background: '#444' },
})
  .composite(tiles)
  .png()
  .toFile(out)
