// @ts-check
/**
 * The phone that the app runs on while somebody tries it in a browser: it shows the SMS codes that were sent to them and
 * plays WeChat, Alipay, Apple and the partner club's app. Runs before the app; the rest is loaded when it is needed.
 */
{
  const screen = () => import('./screen.js')

  /** @param {string} path @param {string} [method] */
  const ask = async (path, method = 'GET') => {
    const reply = await fetch(`/sandbox/${path}`, { method })
    if (!reply.ok) throw new Error((await reply.json().catch(() => ({}))).message ?? '服务不可用')
    return reply.json()
  }

  /** Lets the person choose with whom they are known there. @param {string} house @param {string} title */
  const signIn = async (house, title) => {
    const choices = await ask(`identities/${house}`)
    const account = await (await screen()).choose({ title, text: 'Veltorix 申请获取你的登录信息', choices })
    return ask(`vouch/${house}/${account}`, 'POST')
  }

  /** The club's app answers through a callback. @param {(answer: { code: string, data?: { authCode: string } }) => void} done */
  const vouchByClub = done =>
    signIn('club', 'Dorwane登录').then(
      ({ code }) => done({ code: 'succ', data: { authCode: code } }),
      () => done({ code: 'cancel' }),
    )

  /** Shows the bill that an order names, and pays it. @param {unknown} order @param {string} title */
  const pay = async (order, title) => {
    const id = /[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}/.exec(JSON.stringify(order))?.[0] ?? 'none'
    const bill = await ask(`bills/${id}`)
    await (await screen()).choose({ title, text: bill.title, amount: `¥${bill.amount}`, confirm: '确认支付' })
    return ask(`bills/${id}/pay`, 'POST')
  }

  const KEPT = 'sandbox:apple'
  /** Bought, and not yet finished by the app. @returns {import('../../shell/container').AppleTransaction[]} */
  const open = () => JSON.parse(localStorage.getItem(KEPT) ?? '[]')
  /** @param {unknown[]} transactions */
  const keep = transactions => localStorage.setItem(KEPT, JSON.stringify(transactions))

  /** @type {NonNullable<Window['phoneContainer']>['plugins']} */
  const plugins = {
    wechat: {
      login: () => signIn('wechat', '微信登录'),
      pay: order => pay(order, '微信支付'),
      share: async ({ title }) => (await screen()).choose({ title: '发送到微信', text: title, confirm: '发送' }),
      launchMiniProgram: async ({ path }) =>
        (await screen()).choose({ title: '打开微信小程序', text: path, confirm: '打开' }),
    },
    partnerClub: {
      login: done => vouchByClub(done),
      auth: done => vouchByClub(done),
      getLastAuthCode: done => done({ code: 'none' }),
      openDwPage: link =>
        void screen()
          .then(({ choose }) => choose({ title: '打开Dorwane', text: link, confirm: '打开' }))
          .catch(() => {}),
    },
    alipay: {
      pay: order => pay(order, '支付宝'),
      async authorise() {
        await (await screen()).choose({ title: '支付宝授权', text: 'Veltorix 申请绑定你的支付宝账号', confirm: '同意' })
        return { authCode: crypto.randomUUID() }
      },
    },
    apple: {
      signIn: async () => ({ identityToken: (await signIn('apple', '通过 Apple 登录')).code, openId: '' }),
      store: {
        loadProduct: id => ask(`apple/${id}`),
        async pay({ productid }) {
          const { coins } = await ask(`apple/${productid}`)
          await (await screen()).choose({ title: 'App Store', text: `${coins} V币`, confirm: '购买' })
          const transaction = await ask(`apple/${productid}`, 'POST')
          keep([...open(), transaction])
          return transaction
        },
        restore: async () => open(),
        finish: async done => keep(open().filter(one => one.transactionIdentifier !== done.transactionIdentifier)),
      },
    },
  }

  const phone = (window.phoneContainer ??= {})
  phone.plugins = { ...plugins, ...phone.plugins }

  // Whatever sends an SMS code to the person at this screen tells so in its reply.
  const fetched = window.fetch
  window.fetch = async (...request) => {
    const reply = await fetched(...request)
    const message = reply.headers.get('phone-message')
    if (message) void screen().then(({ showMessage }) => showMessage(decodeURIComponent(message)))
    return reply
  }
}
