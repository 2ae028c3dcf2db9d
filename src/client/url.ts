/** What is undefined is left out; a list repeats its key, followed by brackets. */
function encodeQuery(params: object = {}): string {
  const pairs = Object.entries(params).flatMap(([key, value]: [string, unknown]) => {
    if (value === undefined) return []
    return Array.isArray(value) ? value.map((one) => [`${key}[]`, one]) : [[key, value]]
  })
  return pairs.map((pair) => pair.map((part) => encodeURIComponent(String(part))).join('=')).join('&')
}

/** The address of a call. A path that is a whole address needs no base. */
export function buildUrl(path: string, base: string, params?: object): string {
  const url = /^https?:\/\//.test(path) ? path : `${base.replace(/\/$/, '')}/${path.replace(/^\//, '')}`
  const query = encodeQuery(params)
  return query ? `${url}${url.includes('?') ? '&' : '?'}${query}` : url
}
