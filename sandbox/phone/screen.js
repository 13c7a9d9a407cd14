// @ts-check
/** The simulated phone's UI: message banners at the top, choice sheets at the bottom. */

const host = document.createElement('div')
host.style.cssText =
  'position:fixed;inset:0;z-index:2147483000;width:min(100vw,430px);margin:auto;overflow:clip;pointer-events:none'
const root = host.attachShadow({ mode: 'open' })
root.innerHTML = `<style>
  :host { font: 15px/1.45 system-ui, sans-serif; color: #242424 }
  * { box-sizing: border-box }
  button { font: inherit; color: inherit; border: 0; background: none; text-align: left; cursor: pointer; -webkit-tap-highlight-color: transparent }
  .message { pointer-events: auto; position: absolute; top: calc(env(safe-area-inset-top) + 52px); left: 8px; right: 8px; display: flex; gap: 10px; align-items: center; padding: 9px 12px;
    border-radius: 18px; background: #fffffff2; box-shadow: 0 6px 24px #0003; animation: drop .25s; font-size: 14px }
  .message i { flex: none; width: 34px; height: 34px; border-radius: 9px; background: #34c759; position: relative }
  .message i::after { content: ''; position: absolute; inset: 9px 7px 11px; border-radius: 9px; background: #fff }
  .shade { pointer-events: auto; position: absolute; inset: 0; background: #0007; display: flex; align-items: flex-end; animation: show .2s }
  .sheet { width: 100%; padding: 22px 20px max(20px, env(safe-area-inset-bottom)); border-radius: 20px 20px 0 0; background: #fff; text-align: center; animation: rise .25s }
  h2 { margin: 0 0 4px; font-size: 17px }
  p { margin: 0 0 14px; color: #8e8e93; overflow-wrap: anywhere }
  strong { display: block; margin: 6px 0 16px; font-size: 32px }
  .sheet button { display: block; width: 100%; min-height: 48px; margin-top: 10px; border-radius: 24px; background: #f2f4f6; text-align: center }
  .sheet button.yes { background: #fbd11e; font-weight: 600 }
  .sheet button.no { background: none; color: #8e8e93 }
  @keyframes drop { from { transform: translateY(-120%) } }
  /* A sheet takes no taps until it rests: the finger would hit what moves under it. */
  @keyframes rise { from { transform: translateY(100%); pointer-events: none } to { pointer-events: none } }
  @keyframes show { from { opacity: 0 } }
  @media (prefers-reduced-motion) { * { animation: none !important } }
</style>`
document.body.append(host)

/** @param {string} tag @param {string} text @param {string} [kind] */
function element(tag, text, kind = '') {
  const made = document.createElement(tag)
  made.textContent = text
  made.className = kind
  return made
}

/** @type {HTMLElement | undefined} */
let message
const dismissTyped = (/** @type {Event} */ { target }) => {
  if (target instanceof HTMLInputElement && target.value === message?.dataset.code) message.remove()
}
addEventListener('input', dismissTyped, true)

/**
 * Below the title bar, whose buttons stay within reach. A tap copies the code in it. Once that is typed, the message goes.
 * @param {string} text
 */
export function showMessage(text) {
  message?.remove()
  const shown = (message = element('button', '', 'message'))
  const code = (shown.dataset.code = /\d{4,}/.exec(text)?.[0] ?? text)
  const words = element('span', text)
  shown.append(element('i', ''), words)
  shown.onclick = async () => {
    await navigator.clipboard?.writeText(code).then(
      () => {
        words.textContent = `已复制 ${code}`
      },
      () => {},
    )
    setTimeout(() => shown.remove(), 700)
  }
  root.append(shown)
  setTimeout(() => shown.remove(), 12_000)
}

/**
 * Shows a sheet; resolves with the choice, rejects on cancel and on the `fail` button.
 * @param {{ title: string, text: string, amount?: string, confirm?: string, fail?: string, choices?: { id: string, name: string }[] }} options
 * @returns {Promise<string>}
 */
export const choose = ({ title, text, amount, confirm = '', fail, choices = [{ id: 'yes', name: confirm }] }) =>
  new Promise((resolve, reject) => {
    const shade = element('div', '', 'shade')
    const sheet = element('div', '', 'sheet')
    sheet.setAttribute('role', 'dialog')
    sheet.append(element('h2', title), element('p', text), ...(amount ? [element('strong', amount)] : []))
    /** @param {HTMLElement} button @param {() => void} then */
    const addButton = (button, then) => {
      button.onclick = () => {
        shade.remove()
        then()
      }
      sheet.append(button)
    }
    for (const { id, name } of choices) addButton(element('button', name, confirm && 'yes'), () => resolve(id))
    if (fail) addButton(element('button', fail), () => reject(Object.assign(new Error('refused'), { code: -1 })))
    addButton(element('button', '取消', 'no'), () => reject(Object.assign(new Error('cancel'), { code: -2 })))
    shade.append(sheet)
    root.append(shade)
  })
