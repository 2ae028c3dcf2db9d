/**
 * For the studio's own web pages, which the Lumora app shows inside. A page includes this file, defines the functions
 * that it wants to be called, and posts what it asks of the app:
 *
 *     <script src="https://…/lumora-app.js"></script>
 *     <script>
 *       function onGetToken({ token, mobile, member_id, jump }) { … }
 *       function paymentNotice({ success, code, message }) { … }
 *       lumoraApp.post({ action: 'token', value: { autoLogin: true } })
 *     </script>
 *
 * The app's bar shows the title of the page. Outside the app none of it does anything. Phones take a copy of the file
 * on any host; the app in a browser is only heard by pages that load it from the app's own address.
 */
window.lumoraApp = (() => {
  // The packages on phones, and the app in a browser: whoever serves this file could do anything here anyway.
  const site = new URL(document.currentScript.src, location.href).origin
  const apps = ['capacitor://localhost', 'https://localhost', site]
  // Not every desktop browser tells in whose frame this is.
  const host = location.ancestorOrigins ? location.ancestorOrigins[0] : site
  const isInApp = parent !== window && apps.includes(host)

  function send(data) {
    if (isInApp) parent.postMessage(data, host)
  }

  addEventListener('message', ({ source, origin, data }) => {
    if (!isInApp || source !== parent || origin !== host || !data) return
    const isKnown = ['onGetToken', 'paymentNotice'].includes(data.call)
    if (isKnown && typeof window[data.call] === 'function') window[data.call](data.argument)
  })

  let told = ''
  function tellTitle() {
    if (document.title === told) return
    told = document.title
    send({ title: told })
  }
  tellTitle()
  const changes = { childList: true, characterData: true, subtree: true }
  new MutationObserver(tellTitle).observe(document.head, changes)

  return { post: (message) => send([message]) }
})()
