/*
 * Shows a coach's month day by day, with classes and rests in one list, and lets the coach set or
 * clear the rests of a day. Classes come from `taughtClasses` and rests from the `diary`;
 * `workingDay` brings both to the same start and end fields so they can be sorted together. Dates
 * and times are checked before they reach the diary.
 */
import dayjs from 'dayjs'
import type { RestTimeRange, WorkingDay, WorkingEntry } from '../../../src/api/records/workbench.ts'
import { refuse } from '../../answers.ts'
import type { Studio } from '../../core.ts'
import type { Coach } from '../data/coaches.ts'
import { diary } from '../diary.ts'
import { access } from './access.ts'
import { taughtClasses } from './taught-classes.ts'

/**
 * From 00:00 to 23:59, always with two digits for the hour, which the comparison of times as text
 * relies on.
 */
const clockTime = /^([01]\d|2[0-3]):[0-5]\d$/

/**
 * As text, '09:30' sorts before '10:00'. An empty range such as 12:00 to 12:00 is refused, and so
 * is one that runs past midnight.
 */
const isRange = ({ start_time, end_time }: RestTimeRange) =>
  clockTime.test(start_time) && clockTime.test(end_time) && start_time < end_time

const checkedDay = (date = '') =>
  /^\d{4}-\d\d-\d\d$/.test(date) ? date : refuse(400, 'INVALID_DATE', '请选择日期')

/** A coach's months, and the times of each day in which members can't book them. */
export function workingTime({ get, post, use }: Studio) {
  const { inOrg } = use(access)
  const taught = use(taughtClasses)
  const { restsOn, setRests } = use(diary)

  function workingDay(coach: Coach, date: string, orgId: number): WorkingDay {
    // Classes are those of one organisation, but rests belong to the coach alone and show up in
    // the workbench of each.
    const classes = taught
      .on(coach, date, orgId)
      .map(taught.describe)
      .map(({ start_time, end_time, course_name, hall_name, classroom_name }): WorkingEntry => {
        return { start_at: start_time, end_at: end_time, course_name, hall_name, classroom_name }
      })
    const rests = restsOn(coach, date).map((rest) => ({ start_at: rest.start_time, end_at: rest.end_time }))
    return {
      has_course_plan: classes.length > 0,
      detail: [...classes, ...rests].sort((a, b) => a.start_at.localeCompare(b.start_at)),
    }
  }

  get('hall/course/member/coach/working-hours', (call) => {
    const { coach, orgId } = inOrg(call)
    // The query holds a month: '2030-02' becomes '2030-02-01'. A missing one makes 'undefined-01',
    // which the check refuses.
    const first = dayjs(checkedDay(`${call.query.date}-01`))
    const dates = Array.from({ length: first.daysInMonth() }, (_, days) =>
      first.add(days, 'day').format('YYYY-MM-DD'),
    )
    // Each day of the month gets an entry, even with nothing in it; February 2030 gives 28.
    return Object.fromEntries(dates.map((date) => [date, workingDay(coach, date, orgId)]))
  })

  get('hall/course/member/coach/get-rest-time', (call) =>
    restsOn(inOrg(call).coach, checkedDay(call.query.date)),
  )

  post<{ date: string; times: RestTimeRange[] }>('hall/course/member/coach/set-rest-time', (call) => {
    const { coach } = inOrg(call)
    // Copies just the two times, so other fields that were sent along aren't stored.
    const times = (call.body.times ?? []).map(({ start_time, end_time }) => ({ start_time, end_time }))
    if (!times.every(isRange)) refuse(400, 'INVALID_TIME', '结束时间需晚于开始时间')
    // The date is checked while the arguments are evaluated, so a bad one is refused before the
    // diary changes.
    setRests(coach, checkedDay(call.body.date), times)
    return { success: true }
  })

  post<{ date: string }>('hall/course/member/coach/clear-rest-time', (call) => {
    setRests(inOrg(call).coach, checkedDay(call.body.date), [])
    return { success: true }
  })
}
