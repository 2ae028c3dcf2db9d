import { reactive } from 'vue'
import { hasNextPage, openEnvelope, type RowOf } from '@/api/answers'
import { lacksLogin, noteFailure } from './failures'

export interface GrowingList<Row, Answer = unknown> {
  items: Row[]
  /** The latest answer whole: some carry counts or a name beside their rows. */
  answer: Answer | undefined
  /** How many rows the server has, as far as it says so. */
  total: number
  /** True at first, too: nobody knows yet. */
  more: boolean
  busy: boolean
  /** The rows that the member waits for didn't come; `loadMore` asks for them again. */
  failed: boolean
  /** They didn't because only members get them. */
  lacksLogin: boolean
  /** The rows are still those of the question before a `replace`. */
  outdated: boolean
  /** The next page, or the first. Ignored while a load runs and after the last page. */
  loadMore(): Promise<void>
  /** For another question (a tab, a filter, a word): starts empty, whatever was on its way. */
  reload(): Promise<void>
  /** Begins anew, for another question or the same, but the old rows stay until the first page is there. */
  replace(): Promise<void>
  /** The same question again: the rows stay until the answer is there, and the member where they are. */
  refresh(): Promise<void>
}

/**
 * A list that grows as the member scrolls. It asks nothing until it is shown in a `PagedList`, or told to load.
 *
 *     const classes = usePagedList((page) => hallCourseApi.getList({ page, size: 10, hall_id, date: day.value }))
 *     watch(day, () => classes.reload())
 *     onReshow(classes.refresh)
 *
 * Where people write, newer rows push some that were seen onto the next page. `unique` names the field by which
 * those are known and left out.
 */
export function usePagedList<Answer>(
  ask: (page: number) => Promise<Answer>,
  options?: { unique: keyof RowOf<Answer> },
): GrowingList<RowOf<Answer>, Answer>
/**
 * Lists without page numbers go on behind their last row: `by` names the field that says where, and a full
 * answer of `size` rows means that there is more.
 *
 *     const records = usePagedList((before) => disciplineApi.getRecords({ before }), { by: 'started_at', size: 20 })
 */
export function usePagedList<Answer>(
  ask: (after: string | undefined) => Promise<Answer>,
  cursor: { by: keyof RowOf<Answer>; size: number },
): GrowingList<RowOf<Answer>, Answer>
export function usePagedList(
  ask: (from: never) => Promise<unknown>,
  options: { by?: PropertyKey; size?: number; unique?: PropertyKey } = {},
) {
  const { by, size = 0, unique } = options
  type Row = Record<PropertyKey, unknown>
  let page = 0
  let latest = 0

  const isNew = (row: Row) => !unique || !list.items.some((seen) => seen[unique] === row[unique])

  async function load(next: number) {
    const mine = ++latest
    Object.assign(list, { busy: true, failed: false, lacksLogin: false })
    const last = next > 1 ? list.items.at(-1) : undefined
    try {
      const answer = await ask((by ? last && String(last[by]) : next) as never)
      if (mine !== latest) return
      const envelope = openEnvelope(answer)
      const rows = (envelope.data ?? []) as Row[]
      list.items = next === 1 ? rows : [...list.items, ...rows.filter(isNew)]
      list.answer = answer
      list.total = Number(envelope.total ?? list.items.length)
      list.more = by ? rows.length >= size : hasNextPage(envelope)
      list.outdated = false
      page = next
    } catch (error) {
      if (mine === latest) {
        list.failed = next > 1 || !list.items.length || list.outdated
        list.lacksLogin = list.failed && lacksLogin(error)
      }
      noteFailure(error)
    } finally {
      if (mine === latest) list.busy = false
    }
  }

  const list: GrowingList<Row> = reactive({
    items: [],
    answer: undefined,
    total: 0,
    more: true,
    busy: false,
    failed: false,
    lacksLogin: false,
    outdated: false,
    async loadMore() {
      if (list.more && !list.busy) await load(page + 1)
    },
    reload() {
      list.items = []
      return list.replace()
    },
    replace() {
      page = 0
      Object.assign(list, { outdated: list.items.length > 0, more: true })
      return load(1)
    },
    refresh: () => load(1),
  })
  return list
}
