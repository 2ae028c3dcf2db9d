/*
 * Reports the takings of studios to members who own a share in them. A report consists of two
 * sides, `business` and `advance`, and each is compared with the period before. `linesOf` builds
 * the lines from two parts: daily takings derived from a seeded chance, and the app's sales, which
 * a listener collects in `sold`. Nothing but the sales is stored, as the same seed gives the same
 * taking again.
 */
import dayjs, { type Dayjs } from 'dayjs'
import type { ReportLine, ShareholderReport } from '../../src/api/ShareholderApi.ts'
import type { Member } from '../account/data/members.ts'
import { members } from '../account/members.ts'
import { refuse } from '../answers.ts'
import { halls } from '../booking/data/halls.ts'
import { chanceOf } from '../chance.ts'
import type { Studio } from '../core.ts'
import { sumOf } from '../formats.ts'
import { sales, type Sale } from '../trade/sales.ts'

/** What a good day brings a studio, in yuan, by kind. */
const goodDay = {
  business: { 团课耗卡: 5200, 私教耗卡: 3600, 单次约课: 900, 活动报名: 400 },
  advance: { 购卡: 8800, 储值: 2400, 退卡: -1200 },
}
type Side = keyof typeof goodDay

/** Under which kind the purchases that members make in the app are counted. */
const kindOf: Partial<Record<Sale['kind'], string>> = {
  card: '购卡',
  class: '单次约课',
  private: '单次约课',
  activity: '活动报名',
}

const totalOf = (lines: ReportLine[]) => lines.reduce((sum, { total }) => sum + Number(total), 0)

/** The business figures of the studios, for those who own a share: made-up takings, and what members really buy. */
export function shareholders(studio: Studio) {
  const { get, now } = studio
  const { demo } = studio.use(members)
  // Halls by owner. The keys are the member objects of the demo, so a lookup needs the very same
  // object, not a copy.
  const shares = new Map([
    [demo.shareholder, [1, 3]],
    [demo.coach, [1]],
  ])

  const sold: Sale[] = []
  // The listener must be registered before a sale for that sale to appear in a report.
  studio.use(sales).onSale((sale) => sold.push(sale))

  const hallsOf = (member: Member) =>
    halls.filter(({ id }) => shares.get(member)?.includes(id)).map(({ id, name }) => ({ id, name }))

  // The period includes `first` and excludes `last`, so two periods that meet share no sale and no
  // day.
  function linesOf(hallId: number, side: Side, first: Dayjs, last: Dayjs): ReportLine[] {
    return Object.entries(goodDay[side]).map(([type, most]) => {
      const bought = sold.filter(
        (sale) =>
          sale.hallId === hallId &&
          kindOf[sale.kind] === type &&
          !first.isAfter(sale.at) &&
          last.isAfter(sale.at),
      )
      let cents = sumOf(bought)
      // Stops at the present, so days to come bring nothing.
      for (let day = first; day.isBefore(last) && !day.isAfter(now()); day = day.add(1, 'day')) {
        // Hall, kind and day form the seed: a day has the same taking in whatever period it is
        // asked for.
        const luck = chanceOf(`${hallId} ${type} ${day.format('YYYY-MM-DD')}`)()
        // Luck from 0 to 1 gives 30 to 100 percent of a good day. With 5200 and 0.5 that is 3380
        // yuan, or 338000 cents. Returned cards have a negative figure and lower the total.
        cents += Math.round(most * (0.3 + 0.7 * luck)) * 100
      }
      return { type, total: cents / 100 }
    })
  }

  get('finance/shareholder/member/get-role', ({ member }) => ({
    is_shareholder: shares.has(member),
    halls: hallsOf(member),
  }))

  get('finance/shareholder/member/hall_list', ({ member }) => ({ halls: hallsOf(member) }))

  get('hall/member/business-statistical', ({ member, query }): ShareholderReport => {
    const hall =
      hallsOf(member).find(({ id }) => id === Number(query.hall_id)) ??
      refuse(403, 'FORBIDDEN', '您不是该门店的股东')
    const [first, last] = [dayjs(query.start_at), dayjs(query.end_at)]
    // Written as a negation because invalid dates give NaN, for which `> 31` would be false and
    // let them pass.
    if (!(last.diff(first, 'day') <= 31)) refuse(400, 'INVALID_PERIOD', '时间范围不正确')
    // The comparison starts a month earlier for types that end in `month`, otherwise a day
    // earlier, and ends where the period begins.
    const before = first.subtract(1, query.type?.endsWith('month') ? 'month' : 'day')

    function figures(side: Side) {
      const lines = linesOf(hall.id, side, first, last)
      const earlier = totalOf(linesOf(hall.id, side, before, first))
      // 110 after 100 gives 10.0%. Without earlier takings the change is 0, which avoids a
      // division by zero.
      const change = earlier ? (totalOf(lines) / earlier - 1) * 100 : 0
      return { [side]: lines, [`${side}_total`]: totalOf(lines), [`${side}_ratio`]: `${change.toFixed(1)}%` }
    }
    return { ...figures('business'), ...figures('advance') }
  })
}
