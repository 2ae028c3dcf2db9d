/*
 * Decides who may play a recorded video, sells access for points and lists what was bought. Access
 * is a ticket in a list shared by all members: `buy` spends points and then admits, `give` admits
 * without spending. `mayWatch` and the purchased list read the tickets back through `ticketsOf`,
 * which leaves out those that have run out. The verify route takes no points itself; the payment
 * route does.
 */
import type { PlayRendition } from '../../../src/api/records/renditions.ts'
import { playCodes, type PaymentVerifyResult } from '../../../src/api/records/videos.ts'
import type { PurchasedVideo } from '../../../src/api/VideoMemberApi.ts'
import type { Member } from '../../account/data/members.ts'
import { paged } from '../../answers.ts'
import type { Studio } from '../../core.ts'
import { serverTime } from '../../formats.ts'
import { filmOf } from '../../media/library.ts'
import { dayLength, videoAccounts } from './accounts.ts'
import { entryOf, videos, type Video } from './videos.ts'

const paidFor = 2 * dayLength

/** Three qualities, the best last. The demo has one file for them all. */
function renditionsOf(video: Video): PlayRendition[] {
  // The `width` in the query keeps the three addresses apart: a film 1920 wide yields 960, 1440
  // and 1920.
  const { url, width, height, seconds } = filmOf(video.film)
  return [0.5, 0.75, 1].map((scale) => ({
    PlayURL: `${url}?width=${width * scale}`,
    Width: width * scale,
    Height: height * scale,
    Duration: seconds,
  }))
}

/** Who may watch a recorded class. Only they learn where it plays: that a link calls it a gift proves nothing. */
export function viewing({ get, post, use, now }: Studio) {
  const { find } = use(videos)
  const accounts = use(videoAccounts)
  const tickets: { id: number; member: Member; video: Video; until: number }[] = []

  // A ticket is already over at the very moment of `until`.
  const ticketsOf = (member: Member) => tickets.filter((one) => one.member === member && one.until > now())

  function admit(member: Member, video: Video, until: number) {
    // The id is the list's length plus one, so it stays unique only while no ticket is removed,
    // not even an expired one.
    tickets.unshift({ id: tickets.length + 1, member, video, until })
  }

  function mayWatch(member: Member, video: Video) {
    const hasDays = accounts.balanceOf(member).days_remaining > 0
    // Videos are compared as objects, so `video` must come from `find`, not be a copy.
    return !video.points || hasDays || ticketsOf(member).some((one) => one.video === video)
  }

  function buy(member: Member, video: Video, at = now()) {
    // Spending comes first: when the points don't suffice it throws, and no ticket is made.
    accounts.spendPoints(member, video.points, `观看《${video.title}》`, at)
    admit(member, video, at + paidFor)
  }

  post('mix/video/member/view/payment-verify', ({ member, body }): PaymentVerifyResult => {
    const video = find(body.video_id, member)
    const { points } = video
    if (mayWatch(member, video)) return { code: playCodes.mayWatch, points, playList: renditionsOf(video) }
    const canPay = accounts.balanceOf(member).points >= points
    const code = canPay ? playCodes.costsPoints : playCodes.needsRecharge
    // The end that a purchase made now would have; nothing is reserved.
    return { code, points, due_time: serverTime(now() + paidFor) }
  })

  post('mix/video/member/view/payment', ({ member, body }) => {
    const video = find(body.video_id, member)
    if (video.points) buy(member, video)
    return { playList: renditionsOf(video) }
  })

  get('mix/video/member/purchased', ({ member, query }) => {
    const bought = ticketsOf(member).map(({ id, video, until }): PurchasedVideo => ({
      ...entryOf(video, id),
      expire_at: serverTime(until),
    }))
    return paged(bought, query)
  })

  return {
    buy,
    /** For the gift packs. */
    give(member: Member, videoId: number, until = now() + paidFor) {
      // `find` gets the member, so the staff rule holds for gifts too.
      admit(member, find(videoId, member), until)
    },
  }
}
