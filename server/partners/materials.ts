/*
 * Serves the promotion materials to partners, counts shares and clicks, and renders the public
 * page of a material. The texts come from the fixed `materialRows`, while the counts live in
 * `uses`, one map of partners for each row at the same index. Sharing creates or renews a
 * partner's entry, a visit to the public page raises its views, and the list reads both back. Ids
 * are the row index plus one throughout.
 */
import type { PromotionMaterial } from '../../src/api/PartnerApi.ts'
import type { PagedList } from '../../src/api/types.ts'
import { paged, refuse } from '../answers.ts'
import { webPage } from '../content/web-page.ts'
import type { Studio } from '../core.ts'
import { pictureOf } from '../media/library.ts'
import { materialRows } from './data/materials.ts'
import { partners, type Partner } from './partners.ts'

interface Use {
  shares: number
  views: number
  /** Rises with every share of any material. */
  turn: number
}

/** Articles and posters for partners to pass on, and how often each was shared and clicked. */
export function materials(studio: Studio) {
  const { get, post } = studio
  const people = studio.use(partners)
  const uses = materialRows.map(() => new Map<Partner, Use>())
  let turn = 0

  // Turns an id from a request into a row index. Id 0, text and a missing id all lead to an index
  // without a row and are refused with 404.
  const indexOf = (id: unknown) =>
    materialRows[Number(id) - 1] ? Number(id) - 1 : refuse(404, 'NOT_FOUND', '素材不存在')

  // The third material gets the later turn, so it stands before the first in the list of shared
  // ones. The rows must number at least three.
  for (const partner of Object.values(people.demo)) {
    uses[0]!.set(partner, { shares: 9, views: 126, turn: ++turn })
    uses[2]!.set(partner, { shares: 3, views: 41, turn: ++turn })
  }

  // Paragraphs decide the kind: a row with them becomes an article with a link, one without
  // becomes a poster. `shares` adds up all partners, whereas `views` belongs to the asking partner
  // alone.
  function recordOf(index: number, partner: Partner, origin: string): PromotionMaterial {
    const { subject, paragraphs, line, ...row } = materialRows[index]!
    const id = index + 1
    const cover = paragraphs ? pictureOf(subject, id) : `${origin}/api/cdn/base/lumora/material/${index}.png`
    const page = `${origin}/api/partnerMaterial?id=${id}`
    return {
      ...row,
      id,
      type: paragraphs ? 1 : 0,
      desc: paragraphs?.[0] ?? line,
      cover_url: cover,
      thumb_url: cover,
      link: paragraphs ? page : null,
      share_link: `${page}&partner_id=${partner.id}`,
      shares: [...uses[index]!.values()].reduce((sum, { shares }) => sum + shares, 0),
      views: uses[index]!.get(partner)?.views ?? 0,
    }
  }

  get('crm/partner/material/list', ({ member, query, request }): PagedList<PromotionMaterial> => {
    const partner = people.of(member)
    const { type, promotion_type, shared, order_by } = query
    const found = materialRows
      .map((_, index) => recordOf(index, partner, new URL(request.url).origin))
      .filter(
        (one) =>
          one.type === Number(type) && (!promotion_type || one.promotion_type === Number(promotion_type)),
      )
    if (!shared) return paged(found, query)

    // Gives undefined for a material that this partner never shared. A shared one without clicks
    // has 0 views and so stays in the list.
    const rank = ({ id }: PromotionMaterial) =>
      uses[id - 1]!.get(partner)?.[order_by === 'views' ? 'views' : 'turn']
    const own = found.filter((one) => rank(one) !== undefined)
    return paged(
      own.sort((a, b) => rank(b)! - rank(a)!),
      query,
    )
  })

  post('crm/partner/material/share', ({ member, body }) => {
    const partner = people.of(member)
    const byPartner = uses[indexOf(body.material_id)]!
    const { shares = 0, views = 0 } = byPartner.get(partner) ?? {}
    // The views are carried over and the new turn moves the material to the front of the partner's
    // shared ones.
    byPartner.set(partner, { shares: shares + 1, views, turn: ++turn })
    return { success: true }
  })

  /** The material on the web. A visit by a partner's link counts as a click. */
  get('partnerMaterial', ({ query }) => {
    const index = indexOf(query.id)
    const partner = people.byId(query.partner_id)
    // Clicks count just for a partner who has shared this material. With an unknown `partner_id`
    // the page is still shown.
    const use = partner && uses[index]!.get(partner)
    if (use) use.views++

    // A poster has no paragraphs, so its line becomes the one paragraph of the page.
    const { title, subject, line, paragraphs = [line] } = materialRows[index]!
    const picture = pictureOf(subject, index + 1).replace('oss://', '/api/oss/')
    const body = `<h1>${title}</h1><img src="${picture}" alt="">${paragraphs.map((text) => `<p>${text}</p>`).join('')}`
    return webPage(title, body, 'img { width: 100%; margin-bottom: 12px; border-radius: 12px }')
  })
}
