import { watchStatuses } from '../../../src/api/records/videos.ts'
import type { Member } from '../../account/data/members.ts'
import { members } from '../../account/members.ts'
import type { Studio } from '../../core.ts'
import { serverTime } from '../../formats.ts'
import { filmOf } from '../../media/library.ts'
import { dayLength } from './accounts.ts'
import { recharges } from './recharges.ts'
import { videos } from './videos.ts'
import { viewing } from './viewing.ts'
import { watchRecords } from './watch-records.ts'

/**
 * What the demo members have done with videos so far. The plain one has 12 points left, which expire soon; the VIP
 * has viewing days; the others have never been here.
 */
export function demoViewers({ use, now }: Studio) {
  const { plain, vip } = use(members).demo
  const { find } = use(videos)
  const { recharged } = use(recharges)
  const { buy } = use(viewing)
  const ago = (days: number) => now() - days * dayLength

  function watched(member: Member, videoId: number, at: number) {
    const video = find(videoId)
    const { seconds } = filmOf(video.film)
    const whole = { status: watchStatuses.completed, schedule_time: seconds, watch_time: seconds }
    use(watchRecords).keep(member, video, { ...whole, start_watch_time: serverTime(at) }, at)
  }

  recharged(plain, 11, ago(85))
  buy(plain, find(3), ago(20))
  watched(plain, 3, ago(20))
  watched(plain, 17, ago(4))
  buy(plain, find(6), ago(1))
  watched(plain, 6, ago(1))
  for (const id of [6, 11, 17]) find(id).collectors.add(plain)

  recharged(vip, 2, ago(40))
  watched(vip, 13, ago(2))
  find(13).collectors.add(vip)
}
