import dayjs from 'dayjs'
import { paged } from '../answers.ts'

/** One page in the community's form, which is asked for with `limit`. */
export function communityPage<Row, Told>(
  rows: Row[],
  { page, limit }: Record<string, string | undefined>,
  describe: (row: Row) => Told,
) {
  const { data, current_page, last_page, total } = paged(rows, { page, size: limit })
  return { data: data.map(describe), page: current_page, totalPage: last_page, total }
}

/** When something was written, as it stands beside it. */
export function timeLabel(at: number, now: number) {
  const minutes = Math.floor((now - at) / 60_000)
  if (minutes < 1) return '刚刚'
  if (minutes < 60) return `${minutes}分钟前`
  if (minutes < 24 * 60) return `${Math.floor(minutes / 60)}小时前`
  return dayjs(at).format(dayjs(at).isSame(now, 'year') ? 'MM-DD HH:mm' : 'YYYY-MM-DD HH:mm')
}
