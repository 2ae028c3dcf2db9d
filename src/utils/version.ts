/** 1 when the first is newer, -1 when the second is. Missing parts count as 0, parts that are no number as equal. */
export function compareVersion(first = '0', second = '0'): -1 | 0 | 1 {
  const a = first.split('.')
  const b = second.split('.')
  for (let index = 0; index < Math.max(a.length, b.length); index++) {
    const difference = Number(a[index] ?? 0) - Number(b[index] ?? 0)
    if (difference) return difference > 0 ? 1 : -1
  }
  return 0
}
