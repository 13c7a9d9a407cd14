// @ts-check
/**
 * The simulated phone for trying the app in a browser: shows SMS codes, and fakes WeChat, Alipay, Apple and the partner
 * club's app. Runs before the app; its UI is loaded on demand.
 */
{
  const screen = () => import('./screen.js')

  /** @param {string} path @param {string} [method] */
  const request = async (path, method = 'GET') => {
    const reply = await fetch(`/sandbox/${path}`, { method })
    if (!reply.ok) throw new Error((await reply.json().catch(() => ({}))).message ?? '服务不可用')
    return reply.json()
  }

  /** Lets the user pick an account of that provider. @param {string} provider @param {string} title */
  const signIn = async (provider, title) => {
    const choices = await request(`identities/${provider}`)
    const account = await (await screen()).choose({ title, text: 'Veltorix 申请获取你的登录信息', choices })
    return request(`codes/${provider}/${account}`, 'POST')
  }

  /** The club's app responds through a callback. @param {(result: { code: string, data?: { authCode: string } }) => void} done */
  const clubLogin = done =>
    signIn('club', 'Dorwane登录').then(
      ({ code }) => done({ code: 'succ', data: { authCode: code } }),
      () => done({ code: 'cancel' }),
    )

  const fail = '模拟扣款失败'

  /** Shows the bill that an order names, and pays it. @param {unknown} order @param {string} title */
  const pay = async (order, title) => {
    const id = /[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}/.exec(JSON.stringify(order))?.[0] ?? 'none'
    const bill = await request(`bills/${id}`)
    await (await screen()).choose({ title, text: bill.title, amount: `¥${bill.amount}`, confirm: '确认支付', fail })
    return request(`bills/${id}/pay`, 'POST')
  }

  /** The signing service's mini program: shows the contract, and signs it. @param {string} flowId */
  const sign = async flowId => {
    const { title } = await request(`signings/${flowId}`)
    const sheet = (await screen()).choose({ title: '电子签署', text: title, confirm: '确认签署', fail: '模拟签署失败' })
    const outcome = await sheet.then(
      () => 'sign',
      error => (error.code === -1 ? 'fail' : Promise.reject(error)),
    )
    return request(`signings/${flowId}/${outcome}`, 'POST')
  }

  const STORAGE_KEY = 'sandbox:apple'
  /** Bought, and not yet finished by the app. @returns {import('../../shell/container').AppleTransaction[]} */
  const unfinished = () => JSON.parse(localStorage.getItem(STORAGE_KEY) ?? '[]')
  /** @param {unknown[]} transactions */
  const keep = transactions => localStorage.setItem(STORAGE_KEY, JSON.stringify(transactions))

  /** @type {NonNullable<Window['phoneContainer']>['plugins']} */
  const plugins = {
    wechat: {
      login: () => signIn('wechat', '微信登录'),
      pay: order => pay(order, '微信支付'),
      share: async ({ title }) => (await screen()).choose({ title: '发送到微信', text: title, confirm: '发送' }),
      async launchMiniProgram({ path }) {
        const flowId = /^pages\/sign\?flowId=([\da-f-]+)$/.exec(path)?.[1]
        return flowId ? sign(flowId) : (await screen()).choose({ title: '打开微信小程序', text: path, confirm: '打开' })
      },
    },
    partnerClub: {
      login: done => clubLogin(done),
      auth: done => clubLogin(done),
      getLastAuthCode: done => done({ code: 'none' }),
      openDwPage: link =>
        void screen()
          .then(({ choose }) => choose({ title: '打开Dorwane', text: link, confirm: '打开' }))
          .catch(() => {}),
    },
    alipay: { pay: order => pay(order, '支付宝') },
    update: {
      installPackage: async () => (await screen()).choose({ title: '应用商店', text: 'Veltorix', confirm: '更新' }),
      installResources: () => new Promise(done => setTimeout(done, 1000)),
    },
    apple: {
      signIn: async () => ({ identityToken: (await signIn('apple', '通过 Apple 登录')).code, openId: '' }),
      store: {
        loadProduct: id => request(`apple/${id}`),
        async pay({ productid }) {
          const { coins } = await request(`apple/${productid}`)
          await (await screen()).choose({ title: 'App Store', text: `${coins} V币`, confirm: '购买', fail })
          const transaction = await request(`apple/${productid}`, 'POST')
          keep([...unfinished(), transaction])
          return transaction
        },
        restore: async () => unfinished(),
        finish: async done =>
          keep(unfinished().filter(one => one.transactionIdentifier !== done.transactionIdentifier)),
      },
    },
  }

  const phone = (window.phoneContainer ??= {})
  phone.plugins = { ...plugins, ...phone.plugins }

  /** Alipay's app opens the authorisation page, which returns to our own page with a code. */
  phone.openApp ??= async url => {
    const page = new URL(url).searchParams.get('url')
    const landing = page && new URL(page).searchParams.get('redirect_uri')
    if (!landing) return false
    void screen()
      .then(({ choose }) => choose({ title: '支付宝授权', text: 'Veltorix 申请绑定你的支付宝账号', confirm: '同意' }))
      .then(() => open(`${landing}&auth_code=${crypto.randomUUID()}`))
      .catch(() => {})
    return true
  }

  // A response that sent an SMS code carries its text in a header.
  const nativeFetch = window.fetch
  window.fetch = async (...args) => {
    const reply = await nativeFetch(...args)
    const message = reply.headers.get('phone-message')
    if (message) void screen().then(({ showMessage }) => showMessage(decodeURIComponent(message)))
    return reply
  }
}
