import type { Service } from '../app'

const scripts = import.meta.glob<string>('../phone/*.js', { query: '?raw', import: 'default', eager: true })

/** Injected before the app's own script. */
export const PHONE_SCRIPT = '/sandbox/phone/phone.js'

/** The simulated phone's scripts and payment endpoints. */
const phone: Service = (app, { payments }) => {
  app.get('/sandbox/phone/:name', c => {
    const script = scripts[`../phone/${c.req.param('name')}`]
    return script
      ? c.body(script, 200, { 'content-type': 'text/javascript; charset=utf-8', 'cache-control': 'no-cache' })
      : c.notFound()
  })

  app.get('/sandbox/bills/:id', c => {
    const { title, amount } = payments.bill(c.req.param('id'))
    return c.json({ title, amount })
  })
  app.post('/sandbox/bills/:id/pay', c => {
    payments.pay(c.req.param('id'))
    return c.json({})
  })
  app.post('/sandbox/bills/:id/refuse', c => {
    payments.refuse(c.req.param('id'))
    return c.json({})
  })
  app.get('/sandbox/apple/:product', c => c.json({ coins: payments.coinsFor(c.req.param('product')) }))
  app.post('/sandbox/apple/:product', c => c.json(payments.buyFromApple(c.req.param('product'))))
}

export default phone
