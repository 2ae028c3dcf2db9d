type Id = string | number | null | undefined

/** An id as text. Addresses may bring the word for "none" in its place. */
export function knownId(id: Id): string | undefined {
  const text = String(id ?? '')
  return ['', 'undefined', 'null'].includes(text) ? undefined : text
}

/** Ids are numbers from the server and text from an address. Two that are missing aren't the same. */
export function sameId(a: Id, b: Id): boolean {
  return knownId(a) !== undefined && knownId(a) === knownId(b)
}

/** Where the entry that an address names stands in a row of choices; the first when it names none of them. */
export function positionOf(entries: readonly { id?: Id; name: string }[], id: Id): number {
  return Math.max(
    0,
    entries.findIndex((entry) => sameId(entry.id, id)),
  )
}
