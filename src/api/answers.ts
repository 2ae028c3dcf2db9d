import { isRecord } from '@/client/errors'

/**
 * Where the server has nothing it sends `{ data: null }`, `{}`, `[]` or no body at all, and the session library
 * hands back whatever came. So `!answer` and `answer ?? []` don't tell; this does. A message without data says
 * something: that is how the server may confirm a change.
 */
export function saysNothing(answer: unknown): boolean {
  if (Array.isArray(answer)) return !answer.length
  if (!isRecord(answer)) return !answer
  if (answer.message && answer.data !== false) return false
  return 'data' in answer ? !answer.data : !Object.keys(answer).length
}

/** For whoever reads its fields: the record that an answer is, or nothing when it is empty or a mere message. */
export function recordOf<Answer>(answer: Answer) {
  const lacksData = isRecord(answer) && 'data' in answer && !answer.data
  return lacksData || saysNothing(answer) ? undefined : (answer as NonNullable<Answer>)
}

/** The rows in any of the forms in which the server answers a list. */
export type RowOf<Answer> = Answer extends readonly (infer Row)[]
  ? Row
  : Answer extends { data: readonly (infer Row)[] }
    ? Row
    : Answer extends { list: infer Inner } | { items: infer Inner } | { data: infer Inner }
      ? RowOf<Inner>
      : never

interface Envelope {
  data?: unknown[]
  total?: number
  current_page?: number
  last_page?: number
  page?: number
  totalPage?: number
}

/** Some answers are a bare list, some hold the page inside a further record, beside counts or a name. */
export function openEnvelope(answer: unknown): Envelope {
  if (Array.isArray(answer)) return { data: answer }
  if (!isRecord(answer)) return {}
  if (Array.isArray(answer.data)) return answer
  const inner = openEnvelope(answer.list ?? answer.items ?? answer.data)
  return { ...inner, total: (answer.total as number | undefined) ?? inner.total }
}

export function hasNextPage({ current_page, last_page, page, totalPage }: Envelope): boolean {
  return Number(last_page ?? totalPage) > Number(current_page ?? page)
}

export const isList = (answer: unknown) => openEnvelope(answer).data !== undefined

type Rows<Row> = Row[] | { data?: Row[] | null } | null | undefined
export type ListAnswer<Row> = Rows<Row> | { list?: Rows<Row>; items?: Rows<Row> }

/** The rows of an answer that is a list, in whatever form; none when the server sent no list. */
export const listOf = <Row>(answer: ListAnswer<Row>) => (openEnvelope(answer).data ?? []) as Row[]
