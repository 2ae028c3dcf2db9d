import type { MallProduct } from '../../src/api/HomeApi.ts'
import type { Studio } from '../core.ts'
import { productRows } from './data/products.ts'

/** The mall is a mini program; the app only shows what is new in it. */
export function mall({ get }: Studio) {
  get('mall/product/set', ({ query }): MallProduct[] =>
    productRows
      .map(([picture, price, card], index) => ({
        product_id: index + 1,
        supplier_id: 1,
        thumb_url: `oss://product/${picture}.jpg`,
        price,
        actual_price: price,
        discounts: card ? { card } : {},
      }))
      .slice(0, Number(query.size) || undefined),
  )
}
