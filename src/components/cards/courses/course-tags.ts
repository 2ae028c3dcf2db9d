/** The tags that fit on one line of a card. */
export function tagsThatFit(names: readonly string[] | undefined): readonly string[] {
  const [first = '', second = '', third = ''] = names ?? []
  return (names ?? []).slice(0, (first + second + third).length > 10 ? 2 : 3)
}
