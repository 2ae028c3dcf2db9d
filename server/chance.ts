/** Numbers from 0 to 1 that look like chance and are the same for the same text, so that demo data stays put. */
export function chanceOf(text: string) {
  let state = 2166136261
  for (const letter of text) state = Math.imul(state ^ letter.codePointAt(0)!, 16777619)
  return () => {
    state = (state + 0x6d2b79f5) | 0
    let mixed = Math.imul(state ^ (state >>> 15), 1 | state)
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32
  }
}
export type Chance = ReturnType<typeof chanceOf>

export const pick = <const T>(chance: Chance, from: readonly T[]): T =>
  from[Math.floor(chance() * from.length)]!
