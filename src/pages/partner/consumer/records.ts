/*
 * Turns sales, refunds and commissions into a common shape of title, amount and lines, so that a
 * list can show them without knowing their kind. commissionLines picks the wording by the kind of
 * commission, and the smaller helpers supply captions, names for codes and the settlement line.
 * joinDays stands apart and merges the groups of a list that was loaded page by page.
 */
import type { CommissionRecord, CommissionType, ConsumptionRecord } from '@/api/records/partner-sales'
import type { Amount } from '@/api/types'

type Figure = Amount | null | undefined

/**
 * The position is the code, here and in the next list: business_type 2 reads 系统课. Reordering the
 * entries would rename existing records.
 */
const businessType = ['会员套餐', '互动小班课', '系统课', '录播课']
const brokerageType = ['城市合伙人', '城市所属合伙人', '顾问成交', '导师成交', '顾问引流', '导师引流']

/**
 * A missing code becomes -1, an index that no list has, so it gives an empty name just like a code
 * beyond the end.
 */
const nameIn = (names: string[], code?: number) => names[code ?? -1] ?? ''
/**
 * A figure of 0 is shown; null and undefined leave the caption alone.
 */
const captioned = (caption: string, value: Figure) => `${caption}：${value ?? ''}`

/** A record in words: what and how much, then lines of a left and perhaps a right half. */
export interface RecordLines {
  title: string
  amount: Figure
  isLoss?: boolean
  lines: Figure[][]
}

/**
 * The fee may be a number or a text, and as a text either shows its minus: "-98.00" is a loss,
 * "70" is not.
 */
const headOf = ({ business_type, total_fee }: ConsumptionRecord) => ({
  title: nameIn(businessType, business_type),
  amount: total_fee,
  isLoss: String(total_fee).includes('-'),
})

export function consumptionLines(record: ConsumptionRecord): RecordLines {
  const { name, complete_at, order_fee, service_fee } = record
  const member = captioned('会员', name)
  // With a service fee the member moves up beside the order amount, and the time shares the second
  // line with the fee. Without one, a single line holds time and member.
  const lines = service_fee
    ? [
        [member, captioned('订单金额', order_fee)],
        [complete_at, captioned('iOS手续费', service_fee)],
      ]
    : [[complete_at, member]]
  return { ...headOf(record), lines }
}

export const refundLines = (record: ConsumptionRecord): RecordLines => ({
  ...headOf(record),
  lines: [[captioned('会员', record.name), record.complete_at]],
})

/**
 * The result is a list of no or one line, so that callers can spread it without leaving an empty
 * row.
 */
const settledLine = (time: Figure) => (time ? [[captioned('结算时间', time)]] : [])

/** The commission on one sale. */
export const saleLines = (record: CommissionRecord, settledAt: Figure): RecordLines => ({
  title: nameIn(businessType, record.business_type),
  amount: record.settlement_fee,
  lines: [[captioned('会员', record.name), captioned('成交额', record.total_fee)], ...settledLine(settledAt)],
})

/** The commission on all that one counsellor of the team has sold. */
export const counsellorLines = (record: CommissionRecord, settledAt: Figure): RecordLines => ({
  title: captioned('下级顾问', record.partner_name),
  amount: record.settlement_fee,
  lines: [
    [captioned('成交订单数', record.order_count), captioned('成交额', record.total_fee)],
    ...settledLine(settledAt),
  ],
})

/**
 * A deduction counts as a loss whatever the sign of its amount. The month in the title is the one
 * that the caller asked for, not read from the record.
 */
const deductionLines = (record: CommissionRecord, month: string): RecordLines => ({
  title: `${month}佣金扣除`,
  amount: record.settlement_total,
  isLoss: true,
  lines: [
    [captioned('退款订单数', record.count), captioned('退款额', record.actual_total)],
    [captioned('佣金类型', nameIn(brokerageType, record.brokerage_type))],
    ...settledLine(record.settlement_at),
  ],
})

/** A row of the commission detail. */
export function commissionLines(record: CommissionRecord, type: CommissionType, month: string): RecordLines {
  // Quarter, year, city and drainage share the wording of a sale with its settlement time; a
  // transaction passes null and so gets no such line.
  if (type === 'deduct') return deductionLines(record, month)
  if (type === 'teacher') return counsellorLines(record, record.settlement_at)
  return saleLines(record, type === 'transaction' ? null : record.settlement_at)
}

export interface Day {
  /** The date. */
  id: string
  records: ConsumptionRecord[]
}

/** A date that spans two pages of the list is one group. */
export function joinDays(days: Day[]): Day[] {
  // A Map keeps the order in which dates first appear. The records are copied into new arrays, so
  // the given days stay unchanged.
  const joined = new Map<string, ConsumptionRecord[]>()
  for (const { id, records } of days) joined.set(id, [...(joined.get(id) ?? []), ...records])
  return [...joined].map(([id, records]) => ({ id, records }))
}
