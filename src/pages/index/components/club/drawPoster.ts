import type { ClubDeclarationCard } from '@/api/club'
import { cutText } from '@/utils/text'
import type { PosterPictures } from './posterPictures'

const WIDTH = 343
const HEIGHT = 357
/** Pixels for each unit, so that the contact codes can be scanned from the saved picture. */
const SCALE = 3
/** With the level badge behind it, a longer name would leave the poster. */
const LONGEST_NAME = 13

/** Breaks between any two characters. A line takes at least one. */
function wrapText(text: string, maxWidth: number, widthOf: (line: string) => number): string[] {
  const lines: string[] = []
  let line = ''
  for (const character of text) {
    if (line && widthOf(line + character) > maxWidth) {
      lines.push(line)
      line = ''
    }
    line += character
  }
  return [...lines, line]
}

export function drawPoster(canvas: HTMLCanvasElement, card: ClubDeclarationCard, pictures: PosterPictures) {
  // Setting the size also clears the canvas.
  canvas.width = WIDTH * SCALE
  canvas.height = HEIGHT * SCALE
  const context = canvas.getContext('2d')!
  context.scale(SCALE, SCALE)
  context.imageSmoothingQuality = 'high'

  function write(text: string, x: number, y: number, font: string, fillStyle: string) {
    Object.assign(context, { font: `${font} Arial, sans-serif`, fillStyle })
    context.fillText(text, x, y)
  }
  /** Keeps the picture's proportions: a stretched code doesn't scan. */
  function place(picture: HTMLImageElement | undefined, x: number, y: number, width: number, height = width) {
    if (!picture) return
    const ratio = Math.min(width / picture.width, height / picture.height)
    const [w, h] = [picture.width * ratio, picture.height * ratio]
    context.drawImage(picture, x + (width - w) / 2, y + (height - h) / 2, w, h)
  }
  function wrapRectangle(x: number, y: number, width: number, height: number, radius: number, colour: string) {
    context.beginPath()
    context.roundRect(x, y, width, height, radius)
    context.strokeStyle = colour
    context.stroke()
  }
  function contact(picture: HTMLImageElement | undefined, x: number, caption: string) {
    wrapRectangle(x, 254, 64, 64, 4, '#5FC7F4')
    place(picture, x + 2, 256, 60)
    write(caption, x + 8, 336, '12px', '#666666')
  }

  context.fillStyle = '#ffffff'
  context.fillRect(0, 0, WIDTH, HEIGHT)
  if (pictures.background) context.drawImage(pictures.background, 0, 0, WIDTH, HEIGHT)

  place(pictures.club, 16, 50, 51)
  const clubName = cutText(card.clubName, LONGEST_NAME, '…')
  write(clubName, 74, 66, '14px', '#242424')
  const badgeX = 74 + 14 * [...clubName].length + 6
  place(pictures.badge, badgeX, 53, 54, 18)
  write(`LV.${card.clubLevel}`, badgeX + 22, 65, '9px', '#ffffff')

  context.save()
  context.beginPath()
  context.arc(80, 84, 7, 0, 2 * Math.PI)
  context.clip()
  place(pictures.leader, 73, 77, 14)
  context.restore()
  write(card.name, 94, 88, '10px', '#8e8e93')

  wrapRectangle(16, 114, 311, 124, 10, '#000000')
  write('俱乐部备战宣言', 124, 136, 'bold 14px', '#242424')
  context.font = '12px Arial, sans-serif'
  const lines = wrapText(cutText(card.declaration, 100, ''), 290, line => context.measureText(line).width)
  lines.forEach((line, i) => write(line, 28, 156 + 18 * i, '12px', '#666666'))

  contact(pictures.leaderContact, 96, '会长微信')
  contact(pictures.clubContact, 188, '俱乐部群')
}
