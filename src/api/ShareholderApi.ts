import { memberRequest } from '@/ums'
import type { Id } from './types'

const urls = {
  hallList: 'finance/shareholder/member/hall_list',
  getStatistical: 'hall/member/business-statistical',
}

/** Business figures for shareholders. */
export const shareholderApi = {
  urls,

  hallList: () => memberRequest.get<{ halls: { id: number; name: string }[] }>(urls.hallList),
  /** Times are "YYYY-MM-DD HH:mm:ss". */
  getStatistical: (query: {
    hall_id: Id
    type: 'today' | 'yesterday' | 'month' | 'lastmonth'
    start_at: string
    end_at: string
  }) => memberRequest.get(urls.getStatistical, { params: query }),
}
