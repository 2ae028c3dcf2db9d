const kilometresPerDegree = 111.2

/** Kilometres between two points, each longitude first; nothing when one isn't known. Exact enough within a country. */
export function distanceBetween(from?: string | null, to?: string | null) {
  if (!from || !to) return
  const [fromLng = NaN, fromLat = NaN] = from.split(',').map(Number)
  const [toLng = NaN, toLat = NaN] = to.split(',').map(Number)
  const east = (toLng - fromLng) * Math.cos((fromLat * Math.PI) / 180)
  const kilometres = Math.hypot(east, toLat - fromLat) * kilometresPerDegree
  return Number.isFinite(kilometres) ? kilometres : undefined
}
