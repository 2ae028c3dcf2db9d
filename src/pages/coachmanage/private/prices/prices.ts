import { classModes, type ClassModeSetting, type StoreAddress } from '@/api/records/coaching'
import type { CoachPrivateCourse, CoursePrices } from '@/api/records/workbench'
import type { Amount } from '@/api/types'
import { sameId } from '@/utils/ids'
import { isMisleading } from '@/utils/money'

/** Which prices a coach has to give. */
export interface Pricing {
  /** Whoever only teaches online can't change the default price. */
  isFixed: boolean
  atHome: boolean
  inStore: boolean
  venues: (StoreAddress & { key: string })[]
}

/** Prices as they are typed; those of the venues by their keys. */
export interface PriceForm {
  price: string
  onsite_price: string
  venues: Record<string, string | undefined>
}

type Prices = Omit<CoursePrices, 'course_id'>

export function pricingOf(setting?: ClassModeSetting | null): Pricing {
  const modes = setting?.class_mode ?? []
  return {
    isFixed: modes.length === 1 && modes[0] === classModes.online,
    atHome: modes.includes(classModes.atHome),
    inStore: modes.includes(classModes.inStore),
    venues: (setting?.store_address || []).map((venue) => ({ ...venue, key: venue.key ?? '' })),
  }
}

export const venueName = ({ name, address }: StoreAddress) => name || address || ''

/** A number with two decimals; anything else as it is. */
export function formatPrice(price: Amount | null | undefined): string {
  const text = String(price ?? '')
  return text.trim() && Number.isFinite(Number(text)) ? Number(text).toFixed(2) : text
}

/** What is sent for a form: each empty price is `base`. Nothing when the server might misread one. */
export function pricesOf(
  form: PriceForm,
  base: Amount,
  { atHome, inStore, venues }: Pricing,
  format = (price: Amount) => price,
): Prices | undefined {
  const entered = [
    base,
    atHome && form.onsite_price,
    ...(inStore ? venues.map(({ key }) => form.venues[key]) : []),
  ]
  if (entered.some((price) => isMisleading(String(price)))) return

  const prices: Prices = { price: format(base) }
  if (atHome) prices.onsite_price = format(form.onsite_price || base)
  if (inStore && venues.length) {
    prices.store_price = venues.map(({ key }) => ({ key, price: format(form.venues[key] || base) }))
  }
  return prices
}

export const priceFormOf = (course: CoachPrivateCourse): PriceForm => ({
  price: formatPrice(course.default_price),
  onsite_price: formatPrice(course.onsite_price),
  venues: Object.fromEntries((course.store_price ?? []).map(({ key, price }) => [key, formatPrice(price)])),
})

/** The prices of a course in those venues that the coach still has. */
export const venuePricesOf = ({ store_price }: CoachPrivateCourse, { venues }: Pricing) =>
  (store_price ?? []).flatMap(({ key, price }) => {
    const venue = venues.find((one) => sameId(one.key, key))
    return venue && formatPrice(price) ? [{ key, name: venueName(venue), price: formatPrice(price) }] : []
  })
