/*
 * Serves the user agreement and the privacy policy as web pages, each built anew at every request
 * from its title, introduction and sections.
 */
import type { Studio } from '../core.ts'
import { privacyPolicy, userAgreement, type Policy } from './data/policies.ts'
import { webPage } from '../content/web-page.ts'

/** The web host of the two texts that everybody agrees to. */
export function policies({ get }: Studio) {
  get('policy/yhxy.html', () => page(userAgreement))
  get('policy/yszc.html', () => page(privacyPolicy))
}

function page({ title, intro, sections }: Policy) {
  // The first entry of a section is its heading, and each one after it becomes a paragraph.
  const parts = sections.map(([heading, ...texts]) => {
    return `<h2>${heading}</h2>${texts.map((text) => `<p>${text}</p>`).join('')}`
  })
  return webPage(title, `<h1>${title}</h1><p>${intro}</p>${parts.join('')}`)
}
