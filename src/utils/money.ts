/** Yuan as the server sends them. */
export type Yuan = number | string | null | undefined

/** Sums and products are made in cents. A missing or empty price is NaN and so neither free nor owed. */
export function toCents(yuan: Yuan): number {
  return yuan == null || yuan === '' ? NaN : Math.round(Number(yuan) * 100)
}

export const fromCents = (cents: number) => cents / 100

/** 8800 is "88.00", and no price "--". */
export const twoDecimals = (cents: number) => (isNaN(cents) ? '--' : fromCents(cents).toFixed(2))

/** A sum that was written as a plain number, in yuan; NaN for any other text. */
export const readAmount = (text: string) => (/^[+-]?(\d+\.?\d*|\.\d+)$/.test(text) ? Number(text) : NaN)

/** `Number` and `parseFloat` find a sum in "1e3" and "1,000" that nobody meant; a server might, too. */
export const isMisleading = (text: string) => isNaN(readAmount(text)) && !isNaN(parseFloat(text))

/** 12.5 is "12.5", 9.999 "10" and 3.00 "3". Empty for no price. */
export function formatMoney(yuan: Yuan): string {
  const cents = toCents(yuan)
  return isNaN(cents) ? '' : String(fromCents(cents))
}

/** People speak of a rate in tenths: of 0.85, the share that is left to pay, as "8.5" (折). */
export const inTenths = (rate: Yuan) => formatMoney(Number(rate) * 10)
