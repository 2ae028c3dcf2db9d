/*
 * Invents up to 45 days of past practice for each of the three demo members. weeksOfPractice picks
 * the days and calls morningClass and eveningMeditation with the number of days ago, from which
 * both derive everything by remainders, so the history has the same pattern at each start. The
 * finished lists are handed to the practice log as a lookup by member.
 */
import dayjs from 'dayjs'
import { members } from '../account/members.ts'
import type { Studio } from '../core.ts'
import { audios } from './meditation/audios.ts'
import { practiceLog, type Practice } from './practice-log.ts'

/**
 * Chosen by days ago modulo nine. Classes fall on odd days only, but nine is odd too, so each row
 * still gets its turn.
 */
const classes: [type: Practice['type'], name: string, minutes: number][] = [
  ['studioGroup', '晨间唤醒流瑜伽', 60],
  ['onlineSmall', '睡前舒缓拉伸', 45],
  ['studioPrivate', '体态评估与调整', 60],
  ['onlineGroup', '午间肩颈放松', 30],
  ['privateAtHome', '核心修复私教', 75],
  ['studioSmall', '阴瑜伽与颂钵', 60],
  ['onlinePrivate', '一对一体式精进', 45],
  ['enterprise', '办公室舒展课', 45],
  ['privateInStudio', '脊柱理疗私教', 60],
]

/**
 * The classes and meditations of the weeks before the demo. The areas of bookings, courses and videos add what their
 * own demo data says.
 */
export function demoPractice(studio: Studio) {
  const { plain, vip, coach } = studio.use(members).demo
  const at = (ago: number, time: string) => dayjs(studio.day(-ago, time)).valueOf()

  function morningClass(ago: number, ownHall: number): Practice {
    const [type, name, minutes] = classes[ago % classes.length]!
    const hallId = type.startsWith('studio') ? ownHall : undefined
    return { type, name, seconds: minutes * 60, status: 'completed', startedAt: at(ago, '07:40'), hallId }
  }

  function eveningMeditation(ago: number): Practice {
    const { id, name, seconds } = studio.use(audios).find(1 + (ago % 2)).course
    // On days 8, 16, 24, 32 and 40 the meditation breaks off at half its seconds.
    const isWhole = ago % 8 !== 0
    return {
      type: 'meditation',
      name,
      seconds: isWhole ? seconds : seconds / 2,
      status: isWhole ? 'completed' : 'unfinished',
      startedAt: at(ago, '22:10'),
      properties: { audio_id: id },
    }
  }

  function weeksOfPractice(ownHall: number, daysOff: number[]) {
    // Day 0 is left out. Of four days, day 1 has a class and a meditation, day 2 a meditation, day
    // 3 a class and day 4 a meditation, so only daysOff can interrupt a streak.
    const days = Array.from({ length: 45 }, (_, index) => index + 1).filter((ago) => !daysOff.includes(ago))
    return [
      ...days.filter((ago) => ago % 2).map((ago) => morningClass(ago, ownHall)),
      ...days.filter((ago) => ago % 4 !== 3).map(eveningMeditation),
    ]
  }

  // The plain member has had a longer streak than the present one; the VIP is on her longest.
  const past = new Map([
    [plain, weeksOfPractice(1, [7, 8, 33])],
    [vip, weeksOfPractice(2, [40])],
    [coach, weeksOfPractice(1, [12, 13, 27])],
  ])
  // For the plain member, days 1 to 6 form the present streak and days 9 to 32 the longer one.
  studio.use(practiceLog).include((member) => past.get(member) ?? [])
}
