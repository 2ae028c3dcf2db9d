import dayjs from 'dayjs'
import type { Member } from '../account/data/members.ts'
import { members } from '../account/members.ts'
import type { Studio } from '../core.ts'
import { audioRows } from './data/meditation.ts'
import { practiceLog, type Practice } from './practice-log.ts'

type Habit = Pick<Practice, 'type' | 'name' | 'seconds' | 'properties'>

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

const days = 45

/**
 * The classes and meditations of the weeks before the demo. The areas of bookings, courses and videos add what their
 * own demo data says.
 */
export function demoPractice(studio: Studio) {
  const { plain, vip } = studio.use(members).demo
  const { record } = studio.use(practiceLog)

  const habits: Habit[] = classes.map(([type, name, minutes]) => ({ type, name, seconds: minutes * 60 }))
  const meditation = (index: number): Habit => ({
    type: 'meditation',
    name: audioRows[index]![0],
    seconds: 180,
    properties: { audio_id: index + 1 },
  })

  function practised(member: Member, daysOff: number[]) {
    for (let ago = 1; ago <= days; ago++) {
      if (daysOff.includes(ago)) continue
      const at = (time: string) => dayjs(studio.day(-ago, time)).valueOf()
      const status = ago % 8 ? 'completed' : 'unfinished'
      if (ago % 2)
        record(member, { ...habits[ago % habits.length]!, status: 'completed', startedAt: at('07:40') })
      if (ago % 4 !== 3) record(member, { ...meditation(ago % 2), status, startedAt: at('22:10') })
    }
  }

  // The plain member has had a longer streak than the present one; the VIP is on her longest.
  practised(plain, [7, 8, 33])
  practised(vip, [40])
}
