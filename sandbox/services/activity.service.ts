import type { Service } from '../app'
import page from '../activity/friends.html?raw'
import { picture } from '../world/random'

const poster = picture('banner', 6, 1200, 900)

/** JSON escapes all but "<", which could end the script. */
const inScript = (text: string) => JSON.stringify(text).replaceAll('<', '\\u003c')

/** An activity page of the mobile web site. The app passes a one-time credential for who has logged in. */
const activity: Service = (app, { world, logins }) => {
  function gamerBy(code: string) {
    try {
      return world.gamers.get(logins.redeemCode('web', code))
    } catch {
      return undefined // used already, as after a reload
    }
  }
  app.get('/act/friends', c => {
    const gamer = gamerBy(c.req.query('_velt_auth_code') ?? '')
    return c.html(
      page
        .replace("'{gamerName}'", () => inScript(gamer?.nickName ?? ''))
        .replace("'{picture}'", () => inScript(poster)),
    )
  })
}

export default activity
