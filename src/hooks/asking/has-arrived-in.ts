/** What people write into. */
export interface WrittenList<Row> {
  items: Row[]
  refresh(): Promise<unknown>
}

/**
 * For `useBusy`, when the answer to something written was lost: asks its list again, and says whether it is among the
 * rows that are new there. Undefined when the list couldn't be asked.
 */
export async function hasArrivedIn<Row extends { id: number }>(
  list: WrittenList<Row>,
  isIt: (row: Row) => boolean,
  refresh: WrittenList<Row>['refresh'] = list.refresh,
) {
  const before = list.items
  await refresh()
  if (list.items === before) return
  return list.items.some((row) => isIt(row) && !before.some(({ id }) => id === row.id))
}
