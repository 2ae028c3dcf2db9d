import type { PlayRendition } from '@/api/records/renditions'

function ratioOf(named: string | undefined, first?: PlayRendition) {
  if (named) return named === '20_9' ? 20 / 9 : 16 / 9
  return Number(first?.Width) / Number(first?.Height)
}

/** The width of each black bar beside a film on a screen that lies on its side. */
export function letterbox(sides: [number, number], named: string | undefined, first?: PlayRendition): number {
  const inset = (Math.max(...sides) - Math.min(...sides) * ratioOf(named, first)) / 2
  return first && inset > 0 ? inset : 0
}
