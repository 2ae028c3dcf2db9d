/*
 * Drives the partner and shareholder endpoints through the app's own API clients, against a studio
 * whose time the tests control. A test starts with `visit`, which sets the clock to 20 December
 * 2030 and logs a demo member in, then may change the login with `enterAs` or move `clock.now` to
 * let reviews, payouts and the end of the month happen. Many expectations compare two endpoints
 * with each other rather than with fixed figures, so the demo's sales can change without breaking
 * them.
 */
import { describe, expect, test } from 'vitest'
import { listOf } from '@/api/answers'
import { partnerApi } from '@/api/PartnerApi'
import type { CommissionRecord, QuarterCommissionSummary } from '@/api/records/partner-sales'
import { shareholderApi } from '@/api/ShareholderApi'
import { ums } from '@/ums'
import { enterAs } from '@/ums/demo'
import { toCents, type Yuan } from '@/utils/money'
import { member, useStudio } from '../../tests/studio'
import { members } from '../account/members.ts'
import { payoutTime } from '../trade/earnings.ts'
import { sales } from '../trade/sales.ts'
import { applicationReviewTime } from './applications.ts'
import { partners } from './partners.ts'
import { accountReviewTime } from './settlement.ts'

const month = '2030-12'

/** In the last month of a year, when every kind of commission is due. */
async function visit(as: string) {
  // An object rather than a plain number, because `now` reads `clock.now` at each call: a test
  // that assigns to it moves the time of the running studio. Month 11 is December.
  const clock = { now: new Date(2030, 11, 20, 12).getTime() }
  const studio = useStudio({ now: () => clock.now, tokenLifetime: 1e8 })
  await enterAs(as)
  return { studio, clock }
}

/**
 * Adds in cents, since sums of fractions of a yuan such as 0.1 + 0.2 would miss the expected total
 * by a rounding error.
 */
const sum = (figures: Yuan[]) => figures.reduce<number>((total, figure) => total + toCents(figure), 0)
/**
 * The list has the latest month first and ends at the month asked for, so its first entry is
 * December, as long as something happened in it.
 */
const thisMonth = async () => (await partnerApi.performancelist({ month }))[0]!
const rowsOf = async (commission_type: number) =>
  listOf((await partnerApi.saleLog({ month, commission_type })) as CommissionRecord[])

describe('lists add up to their totals', () => {
  test.each(['counsellor', 'mentor', 'partner'])('for the %s', async (as) => {
    await visit(as)
    const figures = await thisMonth()
    // Any flag but 2 returns a flat list instead of one grouped by day. The size of 99 is meant to
    // bring all records on one page, as the sum needs them all.
    const consumption = listOf(await partnerApi.performancedetail({ month, size: 99, flag: 1 }))
    expect(sum(consumption.map((record) => record.total_fee))).toBe(toCents(figures.order_sales))

    // The position in this array is the `commission_type` that is sent, from 0 for transaction to
    // 5 for drainage, so the order must not change. The names also build the keys of the monthly
    // figures, such as `teacher_commission`.
    const types = ['transaction', 'teacher', 'city', 'quarter', 'year', 'drainage'] as const
    let total = 0
    for (const [value, type] of types.entries()) {
      const earned = sum((await rowsOf(value)).map((row) => row.settlement_fee))
      expect(earned, type).toBe(toCents(figures[`${type}_commission`]))
      total += earned
    }

    // Type -1 asks for the deductions. Their totals are added, not subtracted, so the rows must
    // bring their own sign for the sum to meet the estimate.
    const deductions = await rowsOf(-1)
    expect(total + sum(deductions.map((row) => row.settlement_total))).toBe(
      toCents(figures.estimated_commission),
    )
    // The refunds listed behind a deduction have to explain its `actual_total` to the cent.
    for (const { brokerage_type = 0, actual_total } of deductions) {
      const refunds = await partnerApi.deductLogDetail({ month, brokerage_type, settlement_type: -1 })
      expect(sum(refunds.map((refund) => refund.total_fee))).toBe(toCents(actual_total))
    }
  })

  // The columns are the name for the title, the month, the `commission_type` and the
  // `settlement_quarter`. The month of a row hides the constant of the same name within the test.
  test.each([
    ['year', month, 4, 2],
    ['quarter', '2030-09', 3, 1],
  ] as const)(
    'a mentor’s %s, as a summary and as its two lists',
    async (_, month, commission_type, settlement_quarter) => {
      await visit('mentor')
      // With `counselor_type` 1 the answer is a summary with two totals instead of a list, hence
      // the cast. The two requests below fetch the records behind these totals.
      const summary = (await partnerApi.saleLog({
        month,
        commission_type,
        counselor_type: 1,
      })) as QuarterCommissionSummary
      const own = (await partnerApi.saleLog({
        month,
        commission_type: 4,
        counselor_type: 0,
      })) as CommissionRecord[]
      const team = await partnerApi.saleLogDetail({ month, counselor_type: 1, settlement_quarter })
      expect(sum(own.map((row) => row.total_fee))).toBe(toCents(summary.counselor_total_fee))
      expect(sum(team.map((row) => row.total_fee))).toBe(toCents(summary.teacher_total_fee))
    },
  )
})

test('a member stays with the first partner, who earns on their purchase when the month is over', async () => {
  const { studio, clock } = await visit('counsellor')
  const before = await thisMonth()
  const { counsellor, city } = studio.use(partners).demo
  // The same member logs in twice, first through the counsellor's link and then through the city
  // partner's. The second login must not move them.
  for (const { id } of [counsellor, city])
    await ums.authService.login({ ...member(1), biz_params: { partner_id: id } })
  studio.use(sales).sold({ member: studio.use(members).demo.plain, kind: 'card', name: '次卡', cents: 50000 })

  // The city partner stands above the counsellor, yet finds nobody: the customer list doesn't
  // include those of the team.
  await enterAs('partner')
  expect((await partnerApi.partnerMember({ page: 1, mobile: '13800000001' })).list.data).toEqual([])

  await enterAs('counsellor')
  const { estimated_commission } = await thisMonth()
  expect(toCents(estimated_commission)).toBeGreaterThan(toCents(before.estimated_commission))
  const { balance } = await partnerApi.getAccountDetail()
  // The first moment of January ends the month. Until then the commission is an estimate; now the
  // balance must have grown by exactly that estimate.
  clock.now = new Date(2031, 0, 1).getTime()
  expect(toCents((await partnerApi.getAccountDetail()).balance)).toBe(sum([balance, estimated_commission]))
})

test('an order that names a partner binds its member, and counts', async () => {
  const { studio } = await visit('counsellor')
  const before = toCents((await thisMonth()).order_sales)
  const partnerId = studio.use(partners).demo.counsellor.id
  const { plain } = studio.use(members).demo
  // No login with a partner's link comes first here, so the binding can come from nothing but the
  // `partnerId` of the order.
  studio.use(sales).sold({ member: plain, kind: 'course', name: '系统课', cents: 4990, partnerId })

  expect((await partnerApi.partnerMember({ page: 1, mobile: plain.mobile })).list.data).toHaveLength(1)
  expect(toCents((await thisMonth()).order_sales)).toBe(before + 4990)
})

test('money goes only to an account that has passed its review, and no more than there is', async () => {
  const { clock } = await visit('counsellor')
  const { id: account_id = 0, balance } = await partnerApi.getAccountDetail()
  const withdraw = (amount: number, account = account_id) =>
    partnerApi.withdrawcreate({ amount, account_id: account, type: 1 })

  // Saving the account starts a new review, so the withdrawal right after it is refused although
  // there is money in the balance.
  await partnerApi.partnerBind({ account_config_id: 2, account_name: '许知夏', phone: '13800000005' })
  await expect(withdraw(100)).rejects.toMatchObject({ code: 'NO_SETTLEMENT_ACCOUNT' })
  // The review is over once exactly `accountReviewTime` has passed. The refusals that follow
  // therefore concern the amount and the account id, not the review.
  clock.now += accountReviewTime
  await expect(withdraw(0)).rejects.toMatchObject({ code: 'INVALID_AMOUNT' })
  // One fen above the balance is already too much.
  await expect(withdraw(Number(balance) + 0.01)).rejects.toMatchObject({ code: 'BALANCE_NOT_ENOUGH' })
  await expect(withdraw(100, account_id + 1)).rejects.toMatchObject({ code: 'ACCOUNT_NOT_FOUND' })

  await withdraw(100)
  expect(await partnerApi.getAccountDetail()).toMatchObject({ withdraw_amount: '100.00' })
  // The amount is shown as being withdrawn at once, but the log reaches status 2 after the payout
  // time.
  clock.now += payoutTime
  expect(await partnerApi.WithdrawLog({ month, account_id })).toMatchObject([{ amount: '100.00', status: 2 }])
  // December isn't over on the 20th, so November's commission is the one entry expected.
  const income = await partnerApi.balancedetail({ month, type: -1 })
  expect(income.data.map(({ title }) => title)).toEqual(['2030年11月佣金'])
})

test('a rejected member applies again, and joins the mentor’s team a while after the last change', async () => {
  const { clock } = await visit('vip')
  const { id = 0, parent_id = 0 } = await partnerApi.counselordetail()
  const form = { id, partner_id: parent_id, name: '苏念', sex: 1, birthday: '1990-11-02', introduce: '' }
  // Two rounds take almost twice the review time, but the second form arrives 1 ms before the
  // first review would end. The status is still 0 afterwards, which proves that a change starts
  // the wait anew.
  for (let tries = 0; tries < 2; tries++) {
    await partnerApi.counselorupdate(form)
    clock.now += applicationReviewTime - 1
  }
  expect(await partnerApi.counselordetail()).toMatchObject({ status: 0 })
  // The last missing millisecond completes the review, and the member is now a partner below the
  // mentor.
  clock.now += 1
  expect(await partnerApi.getIndexDetail()).toMatchObject({
    name: '苏念',
    type: 1,
    allow_child: 0,
    parent_id,
  })
})

test('members who have no such role are told nothing', async () => {
  await visit('plain')
  await expect(partnerApi.partnerMember({ page: 1 })).rejects.toMatchObject({ code: 'NOT_A_PARTNER' })
  await enterAs('shareholder')
  // The shareholder owns shares in halls 1 and 3, so hall 2 is refused even to a member who has
  // the role.
  const period = { type: 'today', start_at: '2030-12-20 00:00:00', end_at: '2030-12-20 23:59:59' } as const
  await expect(shareholderApi.getStatistical({ ...period, hall_id: 2 })).rejects.toMatchObject({
    statusCode: 403,
  })
})
