import { removeTempFile } from '@shell/files'
import { download } from '@shell/network'
import type { ClubDeclarationCard } from '@/api/club'
import { config } from '@/config'
import { addImgPrefix, mCosImg } from '@/mixins/basics'

/** Undefined if the picture fails to load. A cross-origin picture would taint the canvas, so those are proxied. */
async function getImgFile(path: string | undefined): Promise<HTMLImageElement | undefined> {
  if (!path) return
  const isForeign = path.startsWith('http') && !path.startsWith(`${location.origin}/`)
  const url = isForeign ? `${config.apiUrl}image_forward/?path=${encodeURIComponent(path)}` : addImgPrefix(path)
  try {
    const { status, file } = await download(url)
    const image = Object.assign(new Image(), { src: file.path })
    await image.decode().finally(() => removeTempFile(file.path))
    return status === 200 ? image : undefined
  } catch {
    return undefined
  }
}

export async function loadPosterPictures(card: ClubDeclarationCard) {
  const [background, badge, club, leader, leaderContact, clubContact] = await Promise.all(
    [
      mCosImg('share/gameClubShareBg.png', true),
      mCosImg('share/gameClubShare_lv.png', true),
      card.clubAvatar,
      card.avatar || mCosImg('default_avatar.jpg', true),
      card.presidentContactImg,
      card.clubContactImg,
    ].map(getImgFile),
  )
  return { background, badge, club, leader, leaderContact, clubContact }
}

export type PosterPictures = Awaited<ReturnType<typeof loadPosterPictures>>
