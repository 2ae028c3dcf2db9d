/*
 * Answers a member's yearly letter for one organisation, worked out from bookings. The bookings
 * with status 40 in that organisation's halls are counted, a fixed number is added for two demo
 * members, and the newest booking supplies the coach. The texts keep their placeholders, whose
 * values travel in extends.
 */
import type { PracticeReport } from '../../src/api/MemberApi.ts'
import { bookings } from '../booking/bookings.ts'
import type { Studio } from '../core.ts'
import { organizations } from '../booking/data/halls.ts'
import { members } from '../account/members.ts'

/** What an organisation's studios write to their members about the year: the app fills the numbers in. */
export function practiceReport(studio: Studio) {
  const { demo } = studio.use(members)
  const { of, statusOf } = studio.use(bookings)

  /** Classes of this year from before the demo's own bookings. */
  const earlier = new Map([
    [demo.plain, 68],
    [demo.vip, 156],
  ])

  studio.get('hall/member/member/practice-report', ({ member, query }): PracticeReport | undefined => {
    // A missing org_id becomes NaN, which equals no organisation, so the answer is undefined.
    const orgId = Number(query.org_id)
    const attended = of(member)
      .filter((booking) => statusOf(booking) === 40 && booking.plan.hall.organization_id === orgId)
      .sort((a, b) => b.plan.start - a.plan.start)
    const [latest] = attended
    if (!latest) return undefined
    // With 6 bookings and 68 earlier classes this is 74: 74 / 52 is 1.42, sent as 1.4 a week, and
    // 74 hours, as a class counts as one hour.
    const classes = attended.length + (earlier.get(member) ?? 0)
    return {
      opening_phrase: '这一年，谢谢你把一部分时间留给自己。',
      content:
        '你在{$hall}练习了{$hall_counts}节课，平均每周练习{$week_counts}次，一共{$hours}小时。\n陪你最近一次练习的，是{$coach}老师。',
      closing_phrase: '愿新的一年，依然在垫子上相见。',
      wishes: '呼吸还在，练习就在。\n我们一直在这里等你。',
      extends: {
        hall: organizations[orgId]!,
        hall_counts: classes,
        week_counts: Math.round((classes / 52) * 10) / 10,
        hours: classes,
        coach: latest.plan.coach.name,
      },
    }
  })
}
