/**
 * Connects a web page with the Veltorix app that shows it. A page that wants answers defines
 * `veltJssdk = { transferFun(answer) {} }`, and asks with `postToApp({ func_name: 'info' })`.
 */
window.postToApp = (...entries) => parent.postMessage({ veltJssdk: entries }, '*')

addEventListener('message', ({ source, data }) => {
  if (source === parent && typeof data?.veltJssdk === 'string')
    window.veltJssdk?.transferFun?.(JSON.parse(data.veltJssdk))
})
