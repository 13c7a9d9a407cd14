import type { Context } from 'hono'
import type { Service } from '../app'
import { drawPicture } from '../pictures'
import { staticPicture } from '../pictures/packaged'
import { sendObject } from './storage'

const SIZES = /\/(avatarthumbnail|listthumbnail|detailthumbnail|imgpreview)$/

/** Pictures and uploaded files by key, each also under the endings that ask for a smaller one. */
export const pictures: Service = (app, { world, storage }) => {
  const send = (c: Context, svg: string) => c.body(svg, 200, { 'content-type': 'image/svg+xml', 'cache-control': 'public, max-age=86400' })
  app.get('/res/*', c => {
    const key = decodeURI(new URL(c.req.url).pathname).slice('/res/'.length).replace(SIZES, '')
    if (world.takenDown.has(key)) return c.notFound()
    const object = storage.objects.get(key)
    if (object) return sendObject(c, object)
    const picture = drawPicture(key) ?? staticPicture(key)
    return picture ? send(c, picture) : c.notFound()
  })
}
