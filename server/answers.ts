/** Ends a request with an error that the app can read: a status, a code and a text for people. */
export class Refusal extends Error {
  constructor(
    public status: number,
    public code: string,
    message: string,
    public more: object = {},
  ) {
    super(message)
  }
}

/**
 * The app shows the text of a 400 as a toast by itself; at a 403 and a 422 it is up to the page that asked.
 * `more` lies beside `code` and `message`.
 */
export function refuse(status: number, code: string, message: string, more?: object): never {
  throw new Refusal(status, code, message, more)
}

interface PageAsked {
  page?: unknown
  size?: unknown
}

const positive = (value: unknown, fallback: number) => Math.max(1, Math.floor(Number(value)) || fallback)

/** One page of a list. */
export function paged<T>(rows: readonly T[], asked: PageAsked) {
  const page = positive(asked.page, 1)
  const size = positive(asked.size, 10)
  const last_page = Math.max(1, Math.ceil(rows.length / size))
  const data = rows.slice((page - 1) * size, page * size)
  return { data, current_page: page, last_page, per_page: size, total: rows.length }
}

/** Lists carry their paging beside `data` and go out as they are, everything else inside `data`. */
export function envelope(answer: unknown): object {
  const hasData = typeof answer === 'object' && answer !== null && 'data' in answer
  const isList = hasData && ('last_page' in answer || 'totalPage' in answer)
  return isList ? answer : { data: answer ?? null }
}
