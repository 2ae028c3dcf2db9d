import { isRecord } from '@/client/errors'

/**
 * Where the server has nothing it sends `{ data: null }`, `{}`, `[]` or no body at all, and the session library
 * hands back whatever came. So `!answer` and `answer ?? []` don't tell; these do.
 */
export function isEmpty(answer: unknown): boolean {
  if (Array.isArray(answer)) return !answer.length
  if (!isRecord(answer)) return !answer
  return 'data' in answer ? !answer.data : !Object.keys(answer).length
}

/** The rows of an answer that is a list, bare or one page of it; none when the server sent no list. */
export function listOf<Row>(answer: Row[] | { data?: Row[] | null } | null | undefined): Row[] {
  const rows = Array.isArray(answer) ? answer : answer?.data
  return Array.isArray(rows) ? rows : []
}

/** The record that an answer is, or nothing when it is empty. */
export const recordOf = <Answer>(answer: Answer) =>
  isEmpty(answer) ? undefined : (answer as NonNullable<Answer>)
