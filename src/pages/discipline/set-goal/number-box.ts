/** One step up or down within the bounds, written with as many decimals as the step has. */
export function stepped(value: number | string, by: number, min: number, max: number): string {
  const decimals = String(by).split('.')[1]?.length ?? 0
  return Math.min(max, Math.max(min, Number(value) + by)).toFixed(decimals)
}
