/** What people write into. */
export interface WrittenList<Row> {
  items: Row[]
  refresh(): Promise<unknown>
}

/**
 * For `useBusy`, when the answer to something written was lost: asks its list again. True when it isn't among the rows
 * that are new there. When it is, `onFound` tells of it; and when the list couldn't be asked, nobody knows.
 */
export async function isMissingIn<Row extends { id: number }>(
  list: WrittenList<Row>,
  isIt: (row: Row) => boolean,
  onFound: () => void,
  refresh: WrittenList<Row>['refresh'] = list.refresh,
) {
  const before = list.items
  await refresh()
  if (list.items === before) return false
  const hasArrived = list.items.some((row) => isIt(row) && !before.some(({ id }) => id === row.id))
  if (hasArrived) onFound()
  return !hasArrived
}
