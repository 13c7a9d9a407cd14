import type { PostMediaInfo } from '../../../src/api/post'
import { CLIP_SECONDS, clipKey, playerPath } from '../../videos'
import { games } from '../games'
import { picture } from '../random'

type Shape = [width: number, height: number]

const tall: Shape = [1080, 1920]
const upright: Shape = [1200, 1600]
const wide: Shape = [1920, 1080]
const flat: Shape = [1600, 1000]
const square: Shape = [1000, 1000]

/** What posts carry, in turn: pictures, an own or a linked video, or nothing. */
const albums: ({ pictures: Shape[] } | { video: Shape; source: PostMediaInfo['source']; duration: number } | null)[] = [
  { pictures: [upright] },
  { pictures: [wide, square, upright] },
  null,
  { pictures: [flat] },
  { video: tall, source: 'velt', duration: CLIP_SECONDS },
  { pictures: [square, square, flat, wide, upright, square, tall, flat, square] },
  { pictures: [square] },
  { pictures: [flat, upright] },
  { pictures: [] },
  { video: wide, source: 'bilibili', duration: 754 },
  { pictures: [tall] },
  null,
  { pictures: [upright, upright, flat, square, wide] },
  { pictures: [wide] },
  { video: wide, source: 'velt', duration: CLIP_SECONDS },
  { pictures: [upright, upright] },
  { pictures: [tall, wide, tall] },
  { video: tall, source: 'bilibili', duration: 3725 },
  { pictures: [upright] },
]

/** Posters of linked videos are on a host that the app can't load from, so the server proxies them. */
const POSTER = /^https:\/\/video\.example\/poster\/(\d+)_(\d+)x(\d+)\.jpg$/
const outsidePoster = (seed: number, [width, height]: Shape) =>
  `https://video.example/poster/${seed}_${width}x${height}.jpg`

/** Our own copy of an outside poster. */
export function posterCopy(address: string): string | undefined {
  const [, seed, width, height] = POSTER.exec(address) ?? []
  return seed && picture('photo', Number(seed), Number(width), Number(height))
}

export interface Media {
  postImgs: string[]
  mediaInfo?: PostMediaInfo
}

/** Albums show these in turn: the games in their order, a city and a desk. */
const SCENES = games.length + 2

/** The media of post number `n`, suited to its game. */
export function mediaOf(n: number, gameId = '', most = 9): Media {
  const album = albums[n % albums.length]
  if (!album) return { postImgs: [] }
  const game = games.findIndex(one => one.gameId === gameId)
  const seed = (n * SCENES + (game < 0 ? games.length + (n % 2) : game)) * 10 + 1
  if ('pictures' in album) {
    // An empty album yields a legacy key without a size.
    const keys = album.pictures.map(([width, height], i) => picture('photo', seed + i, width, height))
    return { postImgs: keys.length ? keys.slice(0, most) : [`gen/photo/${seed}.svg`] }
  }
  const {
    video: [width, height],
    source,
    duration,
  } = album
  const posterUrl = source === 'velt' ? picture('photo', seed, width, height) : outsidePoster(seed, [width, height])
  const videoUrl = (source === 'velt' ? clipKey : playerPath)(width > height ? 'wide' : 'tall')
  return { postImgs: [], mediaInfo: { source, videoUrl, posterUrl, duration, width, height } }
}

/** Fakes the video site: every video page or short link resolves to a fixed video. */
export function linkedVideo(link: string): PostMediaInfo | undefined {
  const [, id] = /^(?:https?:\/\/)?(?:(?:www\.|m\.)?bilibili\.com\/video|b23\.tv)\/(\w+)/i.exec(link) ?? []
  if (!id) return undefined
  const seed = Array.from(id).reduce((sum, character) => sum + character.charCodeAt(0), 0)
  const clip = seed % 4 ? 'wide' : 'tall'
  const [width, height] = { wide, tall }[clip]
  const posterUrl = outsidePoster(seed, [width, height])
  return { source: 'bilibili', videoUrl: playerPath(clip), posterUrl, duration: CLIP_SECONDS, width, height }
}
