/** Server fields that hold JSON as text, and sometimes nothing. */
export function parseJson<T>(text: string | null | undefined, fallback: T): T {
  try {
    return (JSON.parse(text || 'null') as T | null) ?? fallback
  } catch {
    return fallback
  }
}

/** Kilometres as "530m" or "12.30km". Empty for no distance. */
export function distanceText(kilometres: number | string | null | undefined): string {
  if (kilometres == null || kilometres === '') return ''
  const text = Number(kilometres).toFixed(2)
  return Number(text) < 1 ? `${Math.round(Number(text) * 1000)}m` : `${text}km`
}

/** 138****0005: enough to know a number by. */
export const maskPhone = (mobile = '') =>
  mobile.length < 8 ? mobile : `${mobile.slice(0, 3)}****${mobile.slice(-4)}`

/** The member's own, of any length. Not every account has one. */
export const maskOwnPhone = (mobile?: string | null) =>
  mobile ? `${mobile.slice(0, 3)}****${mobile.slice(7)}` : ''
