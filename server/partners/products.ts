/*
 * Lists the products that partners may sell and turns a partner's wish to share into a short key,
 * behind which the real target is kept. `crm/partner/link/save` stores the target in `links`, and
 * the public `partnerLink` route looks the key up and redirects there. The links live in memory
 * and end with the studio.
 */
import { randomUUID } from 'node:crypto'
import type { PartnerProduct, PromotionLink } from '../../src/api/PartnerApi.ts'
import type { PagedList } from '../../src/api/types.ts'
import { paged, refuse } from '../answers.ts'
import { webPage } from '../content/web-page.ts'
import type { Studio } from '../core.ts'
import { serverTime } from '../formats.ts'
import { partnerProducts } from './data/products.ts'
import { mayPromote, partners } from './partners.ts'

const productLinkLife = 7 * 24 * 3600_000

const findProduct = (id: unknown) =>
  partnerProducts.find(({ product }) => product.id === Number(id)) ??
  refuse(400, 'NOT_ON_SALE', '该产品已下架')

/** What partners may sell, and the links that they save to a product or to the app. */
export function products(studio: Studio) {
  const { get, now } = studio
  const people = studio.use(partners)
  /** By their key. `target` is relative to the server's base. */
  const links = new Map<string, { target: string; until: number }>()

  get('crm/product/list', ({ member, query }): PagedList<PartnerProduct> => {
    // Called for its refusal alone: whoever isn't a partner gets no products.
    people.of(member)
    const found = partnerProducts
      .map(({ product }) => product)
      .filter(
        ({ business_type, name }) =>
          business_type === Number(query.business_type) && name.includes(query.search ?? ''),
      )
    return paged(found, query)
  })

  get('crm/product/detail', ({ member, query }): PartnerProduct => {
    people.of(member)
    return findProduct(query.id).product
  })

  get('crm/partner/link/save', ({ member, query, request }): PromotionLink => {
    const partner = people.of(member)
    mayPromote(partner)
    // The first 13 characters of a UUID are twelve hexadecimal digits and a hyphen, which keeps
    // the link short.
    const key = randomUUID().slice(0, 13)
    const address = `${new URL(request.url).origin}/api/partnerLink`
    if (query.type === '1') {
      // With `||` an empty name also falls back to the partner's own. Encoding keeps characters
      // such as & from breaking the target.
      const name = encodeURIComponent(query['extra[partner_name]'] || partner.name)
      links.set(key, {
        target: `partnerShare?partner_id=${partner.id}&partner_name=${name}`,
        until: Infinity,
      })
      return { key, promotion_purchase_link: address }
    }
    const until = now() + productLinkLife
    // An unknown product is refused here, before a link is stored.
    const { page } = findProduct(query.product_setting_id)
    // Once for a login, once for the page's order.
    const sender = `partner_id=${partner.id}`
    // A page `a?id=3` for partner 7 becomes `../?partner_id=7#/a?id=3&partner_id=7`. The separator
    // depends on whether the page brings a query of its own.
    links.set(key, { target: `../?${sender}#/${page}${page.includes('?') ? '&' : '?'}${sender}`, until })
    return { key, product_purchase_link: address, expired_at: serverTime(until) }
  })

  /** Whoever follows a saved link lands in the app, in the partner's name. */
  get('partnerLink', ({ query }) => {
    const link = links.get(query.key ?? '')
    if (!link || now() > link.until)
      return webPage('链接已失效', '<h1>链接已失效</h1><p>请联系您的顾问重新分享。</p>')
    // The relative target is resolved against `/api/partnerLink`, so `partnerShare` stays below
    // `/api/`, while `../` leads to the level above it.
    return new Response(null, { status: 302, headers: { Location: link.target } })
  })
}
