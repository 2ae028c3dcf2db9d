/*
 * Answers a member's yearly letter for one organisation from the practice log. The practices held
 * in its halls give the counts, the hours and the favourites, and the letter's texts are sent with
 * placeholders for them.
 */
import type { PracticeReport } from '../../../src/api/MemberApi.ts'
import { hallOf } from '../../booking/data/halls.ts'
import type { Studio } from '../../core.ts'
import { practiceLog } from '../practice-log.ts'
import { favouriteOf } from './favourite.ts'

const week = 7 * 24 * 3600_000

/**
 * The names in braces must match the keys of extends below.
 */
const letter = {
  opening_phrase: '这一年，谢谢你把一部分时间留给自己，也留给了我们的教室。',
  content: [
    '你一共来上了{$hall_counts}节课，平均每周练习{$week_counts}次，不知不觉，已经在垫子上度过了{$hours}个小时。',
    '{$hall}是你最常推开的那扇门，{$course}是你最熟悉的那节课。',
  ].join('\n'),
  closing_phrase: '每一次到来，都是对自己的一次守约。\n愿新的一年，我们依然在垫子上相见。',
  wishes: '呼吸还在，练习就在。\n无论走得快还是慢，我们一直在这里等你。',
}

const toTenths = (value: number) => Math.round(value * 10) / 10

/** What an organisation's studios write to those who practised there: the app fills the numbers in. */
export function studioReport({ get, use, now }: Studio) {
  const log = use(practiceLog)

  get('hall/member/member/practice-report', ({ member, query }): PracticeReport | undefined => {
    // A practice for which no hall is found drops out, since undefined equals no number.
    const classes = log
      .practicesOf(member)
      .filter(({ hallId }) => hallOf(hallId)?.organization_id === Number(query.org_id))
    // The log gives the earliest first and filtering keeps that order, so this is the member's
    // first class here.
    const [first] = classes
    if (!first) return undefined
    // At least one week, or three classes within the first two days would be reported as 10.5 a
    // week instead of 3.
    const weeks = Math.max(1, (now() - first.startedAt) / week)
    return {
      ...letter,
      extends: {
        hall_counts: classes.length,
        week_counts: toTenths(classes.length / weeks),
        hours: toTenths(classes.reduce((sum, { seconds }) => sum + seconds, 0) / 3600),
        hall: favouriteOf(classes.map(({ hallId }) => hallOf(hallId)!.name))!,
        course: favouriteOf(classes.map(({ name }) => name))!,
      },
    }
  })
}
