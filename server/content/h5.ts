/*
 * Serves the demo web pages under h5/. A request is matched to an entry of webPages, bodyOf builds
 * its HTML with an offer and buttons, and webPage gets that together with the styles. Each button
 * carries its message as JSON; in the browser the script reads it on a click and hands it to
 * lumoraApp.post. The strings looks and script stand below the code that uses them, which works
 * because they are read only when a request comes.
 */
import { refuse } from '../answers.ts'
import type { Studio } from '../core.ts'
import type { SoldCard } from '../trade/data/cards.ts'
import { webOffers, type WebOffer } from '../trade/data/web-offers.ts'
import { webPages, type WebMessage, type WebPage } from './data/web-pages.ts'
import { webPage } from './web-page.ts'

/** The web pages of the studio that the app shows inside: one demo page for each kind. */
export function h5({ get }: Studio) {
  get('h5/*', ({ request, query }) => {
    // The path may fit anywhere in the address, so /activity/video- takes whatever follows the
    // hyphen; the order of webPages settles double matches.
    const [, page] =
      webPages.find(([path]) => request.path.includes(path)) ?? refuse(404, 'NO_PAGE', '页面不存在')
    return webPage(page.title, bodyOf(page, query.id), looks)
  })
}

const looks = `
  img, video { display: block; width: 100%; border-radius: 12px; background: #EEF2F2 }
  h1 { margin-top: 20px }
  #member { color: #007A74 }
  article { display: flex; align-items: center; gap: 12px; margin-top: 16px; padding: 16px; border-radius: 12px; background: #F7F9F9 }
  article div { flex: 1 }
  article b { font-weight: 500 }
  article p { font-size: 12px }
  strong { color: #FA1E32; font-size: 18px; font-weight: 500 }
  s { color: #9BA5A5; font-size: 12px }
  button { height: 44px; padding: 0 20px; border: 0; border-radius: 22px; background: #00CCC3; color: #04302E; font: inherit }
  .more { display: block; width: 100%; margin-top: 12px; background: #fff; color: #007A74; border: 1px solid #00CCC3 }
`

function bodyOf({ title, picture, texts, sells, video, buttons = [] }: WebPage, offerId?: string) {
  // Without an id the first offer of the page's kind is shown. An id must fit together with the
  // kind, otherwise the page has no offer.
  const sold = webOffers.find(({ kind, id }) => kind === sells && (!offerId || id === Number(offerId)))
  const image = `/api/oss/${picture}?x-oss-process=image/resize,m_fill,w_700,h_320`
  return `
    ${video ? `<video src="/api/oss/activity.mp4" poster="${image}" controls playsinline></video>` : `<img src="${image}" alt="">`}
    <h1>${title}</h1>
    <p id="member"></p>
    ${texts.map((text) => `<p>${text}</p>`).join('')}
    ${sold ? offer(sold) : ''}
    ${buttons.map(([text, message]) => button(text, message, 'more')).join('')}
    <script src="/lumora-app.js"></script>
    <script>${script}</script>`
}

/**
 * The attribute is in single quotes because JSON puts double ones around its keys and strings.
 */
const button = (text: string, message: WebMessage, style = '') =>
  `<button class="${style}" data-message='${JSON.stringify(message)}'>${text}</button>`

/**
 * Only the first card of the offer goes into the message. A welfare offer asks for cardPayment
 * directly, a package navigates to its confirmation page.
 */
function offer({ kind, id, name, introduction, price, before, cards: [card] }: WebOffer) {
  return `<article>
    <div><b>${name}</b><p>${introduction}</p><strong>¥${price}</strong> <s>¥${before}</s></div>
    ${button('购买', kind === 'welfare' ? payFor(id, card) : confirm(id, card, price))}
  </article>`
}

/**
 * The offer's id fills both course_card_id and course_card_spec_id.
 */
const payFor = (id: number, { org, hall }: SoldCard): WebMessage => ({
  action: 'cardPayment',
  value: {
    course_card_id: id,
    course_card_spec_id: id,
    card_token: 'demo-card-token',
    org_id: org,
    hall_id: hall,
  },
})

/** Packages are confirmed on a page of the app. */
const confirm = (id: number, { org, hall }: SoldCard, price: number): WebMessage => ({
  action: 'navigate',
  path: `/pages/buyCard/payment/index?price=${price}&pack_promotion_id=${id}&org_id=${org}&hall_id=${hall}`,
})

/**
 * Has to come after the #member line, which it looks up at once, and after lumora-app.js.
 * onGetToken and paymentNotice are not called in here; as top-level functions they are global and
 * can be called from outside. A missing token clears the greeting, while an answer that is not ok
 * leaves the line as it was.
 */
const script = `
  const line = document.getElementById('member')
  const query = new URLSearchParams(location.search)

  async function greet(token) {
    if (!token) return line.textContent = ''
    const answer = await fetch('/api/ums/user/detail', { headers: { Authorization: 'Bearer ' + token } })
    if (answer.ok) line.textContent = '您好，' + (await answer.json()).data.nickname
  }
  function onGetToken({ token }) { greet(token) }
  function paymentNotice({ success }) { if (!success) line.textContent = '付款没有完成，可以再试一次。' }

  document.addEventListener('click', ({ target }) => {
    if (!target.dataset.message) return
    const message = JSON.parse(target.dataset.message)
    lumoraApp.post(message)
    // What the app only keeps shows nothing by itself.
    if (['groupId', 'saveStorage'].includes(message.action)) target.textContent = '已记住'
  })
  greet(query.get('token'))
`
