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
 * The app shows the text of a 400 as a toast and keeps quiet at a 422, where the page has words of its own.
 * `more` lies beside `code` and `message`.
 */
export function refuse(status: number, code: string, message: string, more?: object): never {
  throw new Refusal(status, code, message, more)
}

interface PageAsked {
  page?: unknown
  size?: unknown
  limit?: unknown
}

const positive = (value: unknown, fallback: number) => Math.max(1, Math.floor(Number(value)) || fallback)

function cut<T>(rows: readonly T[], page: number, size: number) {
  return { data: rows.slice((page - 1) * size, page * size), total: rows.length }
}

/** One page of a list, as most areas answer it: asked for with `page` and `size`. */
export function paged<T>(rows: readonly T[], asked: PageAsked) {
  const page = positive(asked.page, 1)
  const size = positive(asked.size, 10)
  const last_page = Math.max(1, Math.ceil(rows.length / size))
  return { ...cut(rows, page, size), current_page: page, last_page, per_page: size }
}

/** One page as the community answers it: asked for with `page` and `limit`. */
export function pagedByTotal<T>(rows: readonly T[], asked: PageAsked) {
  const page = positive(asked.page, 1)
  const limit = positive(asked.limit, 10)
  return { ...cut(rows, page, limit), page, totalPage: Math.ceil(rows.length / limit) }
}

/** Lists carry their paging beside `data` and go out as they are, everything else inside `data`. */
export function envelope(answer: unknown): object {
  const isList =
    typeof answer === 'object' &&
    answer !== null &&
    'data' in answer &&
    ('last_page' in answer || 'totalPage' in answer)
  return isList ? answer : { data: answer ?? null }
}
