import DOMPurify from 'dompurify'

const purify = DOMPurify(window)

const isWeb = (href: string) =>
  /^https?:$/.test(Object.assign(document.createElement('a'), { href }).protocol)

purify.addHook('afterSanitizeAttributes', (el) => {
  for (const name of ['href', 'src', 'poster']) {
    if (el.hasAttribute(name) && !isWeb(el.getAttribute(name)!)) el.removeAttribute(name)
  }
  if (el.tagName === 'IMG') el.setAttribute('loading', 'lazy')
})

/**
 * Server HTML as it may be shown: text, pictures, and links to the web. Classes and ids are dropped, since they
 * could clash with the app's own.
 */
export function cleanHtml(html: string): string {
  return purify.sanitize(html, {
    USE_PROFILES: { html: true },
    FORBID_TAGS: ['style', 'form', 'input', 'button', 'select', 'textarea', 'dialog'],
    FORBID_ATTR: ['class', 'id', 'name', 'srcset'],
  })
}
