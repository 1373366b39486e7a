/**
 * Connects a web page with the Orvane app that shows it. The page loads this file from the app's address.
 *
 *   tovaAppBridge.post('toSrDetail', { srId: '17' })  asks the app for an action; resolves when the app has taken it
 *   tovaAppBridge.call('GET_TOKEN')                   asks for a value; resolves with the app's answer
 *
 * A page with a side drawer posts 'drawerStatusChange' with { visible } when it opens or closes. While it is open, Back
 * calls the page's global function backMsgFromApp({ uuid }) instead of leaving the page.
 */
;(() => {
  const waiting = new Map()
  const name = Math.random().toString(36).slice(2)
  let sent = 0

  const send = (message) =>
    new Promise((resolve) => {
      const key = `${name}-${++sent}`
      waiting.set(key, resolve)
      parent.postMessage({ ...message, key }, '*')
    })

  addEventListener('message', ({ source, data }) => {
    if (source !== parent || !data || data.sender !== 'tovaApp') return
    if (data.back && typeof window.backMsgFromApp === 'function') window.backMsgFromApp(data.back)
    if (!waiting.has(data.key)) return
    waiting.get(data.key)(data.answer)
    waiting.delete(data.key)
  })

  window.tovaAppBridge = {
    post: (action, params = {}) => send({ action, params }),
    call: (command, params = {}) => send({ command, params }),
  }
})()
