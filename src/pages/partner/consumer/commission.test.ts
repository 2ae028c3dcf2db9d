/*
 * Checks which kinds of commission a role is offered in a month, what the commission detail asks
 * the server for, and how records are put into words. The role is read from storage, so roleOf
 * writes it there before the code under test reads it. The tests of the detail go through open,
 * which enters as a demo member, sets the role, starts the log and waits for its first answer;
 * they then pick a kind, month or counsellor and read the last query.
 */
import { describe, expect, test, vi } from 'vitest'
import type { Partner } from '@/api/PartnerApi'
import { storage } from '@/shell'
import { enterAs } from '@/ums/demo'
import { refusal, useLine } from '../../../../tests/line'
import { readRole, rememberRole } from '../roles'
import { commissionBoxes, offeredKinds } from './commission-kinds'
import { commissionLines, consumptionLines, joinDays } from './records'
import { useCommissionLog } from './use-commission-log'

/**
 * The expected lists below show what the two fields do: with type 1, allow_child 1 adds the
 * teacher's commission to all that a counsellor earns.
 */
const partners: Record<string, Partner> = {
  city: { type: 0, allow_child: 1 },
  counsellor: { type: 1, allow_child: 0 },
  mentor: { type: 1, allow_child: 1 },
}

function roleOf(name: string) {
  // Clearing first keeps the role of an earlier case out. A name that isn't in the table, such as
  // "nobody", is read with nothing remembered.
  storage.clear()
  if (partners[name]) rememberRole(partners[name])
  return readRole()
}

// The months cover the three cases of a counsellor: July ends nothing, June ends a quarter, and
// December ends both a quarter and the year.
test.each([
  ['nobody', '2030-12', 'transaction deduct'],
  ['city', '2030-12', 'transaction city deduct'],
  ['counsellor', '2030-07', 'transaction drainage deduct'],
  ['counsellor', '2030-06', 'transaction drainage quarter deduct'],
  ['counsellor', '2030-12', 'transaction drainage quarter year deduct'],
  ['mentor', '2012-01', 'transaction drainage teacher deduct'],
  ['mentor', '2030-09', 'transaction drainage teacher quarter deduct'],
])('%s in %s is offered %s', (name, month, types) => {
  const namesOf = (kinds: { type: string }[]) => kinds.map(({ type }) => type).join(' ')
  expect(namesOf(offeredKinds(roleOf(name), month))).toBe(types)
  // The boxes move drainage to the front. For a role without it the replacement finds nothing, and
  // both lists have the same order.
  expect(namesOf(commissionBoxes(roleOf(name), month))).toBe(
    types.replace('transaction drainage', 'drainage transaction'),
  )
})

describe('the commission detail', () => {
  async function open(as: string, role: string, sale_type: string) {
    const line = useLine()
    await enterAs(as)
    roleOf(role)
    // Requests made while entering are dropped, so that a search through all calls sees just those
    // of the log.
    line.calls.length = 0
    const log = useCommissionLog({ date: '2030-06-15', sale_type })
    await vi.waitUntil(() => log.shown.answered)
    // The partner's own id is cut out, which leaves the part of the query that the picks decide.
    const asked = () => line.calls.at(-1)!.query.replace(/&partner_id=\d+/, '')
    return { log, asked, line }
  }

  // For a mentor in June the list is transaction, drainage, teacher, quarter, deduct, so index 3
  // is the quarter. Its query has lost counselor_id and asks for a summary with counselor_type=1.
  // July offers no quarter, and the pick falls back to index 0, the transaction.
  test('another kind forgets the counsellor, another month the kind too', async () => {
    const { log, asked } = await open('mentor', 'mentor', 'teacher')
    await log.pickCounsellor(1)
    expect(asked()).toBe('month=2030-06&commission_type=1&counselor_id=3')
    await log.pickKind(3)
    expect(asked()).toBe('month=2030-06&commission_type=3&counselor_type=1')
    expect(log.shown.value?.summary).toBeDefined()
    await log.pickMonth('2030-07')
    expect(asked()).toBe('month=2030-07&commission_type=0')
  })

  test('a month that doesn’t come leaves nothing of the last one under its name', async () => {
    const { log, line } = await open('counsellor', 'counsellor', 'transaction')
    line.trouble = () => refusal(400)
    await log.pickMonth('2030-03')
    expect(log.shown).toMatchObject({ value: undefined, failed: true })
  })

  test('a counsellor’s quarter is a list', async () => {
    const { log, asked } = await open('counsellor', 'counsellor', 'quarter')
    expect(asked()).toBe('month=2030-06&commission_type=3')
    expect(log.shown.value?.summary).toBeUndefined()
  })

  // The year is not among a city partner's kinds, so the search gives -1, which is raised to 0.
  test('a kind that isn’t offered gives the first, and a city partner has no counsellors to ask for', async () => {
    const { line, asked } = await open('partner', 'city', 'year')
    expect(asked()).toBe('month=2030-06&commission_type=0')
    expect(line.calls.filter(({ path }) => path.includes('counselor-options'))).toEqual([])
  })
})

// One record serves all four kinds. Figures that it lacks, such as order_count, leave their
// caption with nothing after the colon, and the transaction row omits the settlement time although
// the record has one.
test.each([
  ['transaction', '系统课|会员：小满|成交额：199'],
  ['city', '系统课|会员：小满|成交额：199|结算时间：7月1日'],
  ['teacher', '下级顾问：知夏|成交订单数：|成交额：199|结算时间：7月1日'],
  ['deduct', '2030-06佣金扣除|退款订单数：2|退款额：|佣金类型：导师引流|结算时间：7月1日'],
] as const)('a row of the kind %s reads %s', (type, words) => {
  const names = { name: '小满', partner_name: '知夏', business_type: 2, brokerage_type: 5 }
  const { title, lines } = commissionLines(
    { ...names, total_fee: 199, count: 2, settlement_at: '7月1日' },
    type,
    '2030-06',
  )
  expect([title, ...lines.flat()].join('|')).toBe(words)
})

/**
 * The business type 9 is beyond the known names, hence the empty title expected below.
 */
const refund = { id: 1, business_type: 9, total_fee: '-98.00', name: '小满', complete_at: '今天' }

test('Apple’s fee takes a line more; a refund is a loss', () => {
  expect(consumptionLines(refund)).toMatchObject({ title: '', isLoss: true, lines: [['今天', '会员：小满']] })
  expect(consumptionLines({ ...refund, total_fee: '70', order_fee: 100, service_fee: 30 })).toMatchObject({
    isLoss: false,
    lines: [
      ['会员：小满', '订单金额：100'],
      ['今天', 'iOS手续费：30'],
    ],
  })
})

// The last two days stand for the end of one page and the start of the next: they become one group
// of two records, and the order of dates stays.
test('a date that spans two pages is one group', () => {
  const days = ['06-03', '06-02', '06-02'].map((id) => ({ id, records: [refund] }))
  expect(joinDays(days).map(({ id, records }) => `${id} ${records.length}`)).toEqual(['06-03 1', '06-02 2'])
})
