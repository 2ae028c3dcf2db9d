import { memberRequest } from '@/ums'
import type { Amount, Id } from './types'

const urls = {
  hallList: 'finance/shareholder/member/hall_list',
  getStatistical: 'hall/member/business-statistical',
}

/** Business figures for shareholders. */
export const shareholderApi = {
  urls,

  hallList: () => memberRequest.get<{ halls?: { id: number; name: string }[] | null }>(urls.hallList),
  getStatistical: (query: ReportPeriod & { hall_id: Id }) =>
    memberRequest.get<ShareholderReport>(urls.getStatistical, { params: query }),
}

/** Times are "YYYY-MM-DD HH:mm:ss". */
export interface ReportPeriod {
  type: 'today' | 'yesterday' | 'month' | 'lastmonth'
  start_at: string
  end_at: string
}

/** What a studio has earned by its work, and what it was paid in advance. */
export interface ShareholderReport {
  business_total?: Amount | null
  advance_total?: Amount | null
  /** The change against the period before: "5%", "-5%". */
  business_ratio?: string | null
  advance_ratio?: string | null
  business?: ReportLine[] | null
  advance?: ReportLine[] | null
}

export interface ReportLine {
  /** The kind, in words. */
  type: string
  total: Amount
}
