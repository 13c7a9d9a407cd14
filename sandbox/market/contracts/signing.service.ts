import type { Service } from '../../app'
import { CONTRACT_TITLE } from './document'

/** The signing service, as the simulated phone's mini program calls it. */
const signing: Service = (app, { world }) => {
  const { signings } = world.contracts

  app.get('/sandbox/signings/:flowId', c => {
    const { gameId } = signings.mustPending(c.req.param('flowId'))
    return c.json({ title: `《${CONTRACT_TITLE}》· ${world.games.get(gameId)!.name}` })
  })
  for (const outcome of ['sign', 'fail'] as const) {
    app.post(`/sandbox/signings/:flowId/${outcome}`, c => {
      signings[outcome](signings.mustPending(c.req.param('flowId')))
      return c.json({})
    })
  }
}

export default signing
