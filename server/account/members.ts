/*
 * Holds the list of members, those of the demo first, and answers the routes that show or change
 * the caller's own record. Other areas share the list through find, byPhone and add. A removed
 * account is never taken out of the list: find passes over it once its seven days have run out,
 * and byPhone goes through find, so the number is free from that moment. Ids count the places in
 * the list, which holds only while nothing is deleted.
 */
import { refuse } from '../answers.ts'
import type { Studio } from '../core.ts'
import { demoMembers, newMember, type Member } from './data/members.ts'
import { serverTime } from '../formats.ts'
import { digitsOf, type Phone } from './sms-codes.ts'
import { vipRechargeRatio } from '../practice/video/data/recharge-specs.ts'
import { visits } from '../booking/visits.ts'

/** How long a removed account waits before it is gone and its phone number free again. */
const removalWait = 7 * 24 * 3600_000

/** The members of the studio, and the records that the app's user is put together from. */
export function members(studio: Studio) {
  const { get, post, day, now } = studio
  const { newAt } = studio.use(visits)
  const demo = demoMembers(day)
  const all: Member[] = Object.values(demo)

  // Staff count as coaches here, but a mere coach is no video manager and gets no halls.
  get('hall/member/member/get-role', ({ member }) => ({
    is_coach: !!(member.isStaff || member.isCoach),
    is_video_manager: !!member.isStaff,
    video_manager_halls: member.isStaff ? [1, 4] : [],
    new_member_hall: newAt(member),
  }))

  get('crm/config/detail', ({ query }) =>
    query.name === 'exclusive_consultant' ? { value: 'weixin://dl/chat?consultant' } : null,
  )

  get('alliance/member/score/log', ({ member }) => ({ available_scores: member.points }))

  // The recharge discount still holds on the last VIP day itself, since the date is compared with
  // day(0) by >=. The demo's coach, whose date is day(3), has it today and for three more days.
  const platformDetail = (member: Member) => ({
    id: member.id,
    nickname: member.nickname,
    avatar: picture(member.avatar),
    gender: member.gender,
    birthday: member.birthday,
    created_at: member.created_at,
    vip_effective_date: member.vip_effective_date,
    shortvideo_course: member.vip_effective_date && { status: 1, discount_ratio: 0.8 },
    shortvideo_follow_course: member.vip_effective_date && { status: 1 },
    shortvideo_meditation_course: member.vip_effective_date && { status: 1 },
    video_recharge_spec_discount: {
      status: Number((member.vip_effective_date ?? '') >= day(0)),
      discount_ratio: vipRechargeRatio,
    },
    coach: (member.isStaff || member.isCoach) && { status: 1, service: ['hall', 'event'] },
    patrolman: member.isStaff && { status: 1, range: ['1', '2'] },
    is_test_account: !!member.isStaff,
  })

  get('platform/member/member/detail', ({ member }) => platformDetail(member))

  // Fields that were not sent stay as they are. The nickname is checked before anything is
  // assigned, so a refusal leaves the whole record unchanged. The record is changed in place, so
  // areas that hold the same object see the new values.
  post<Member>(
    'platform/member/member/update',
    ({ member, body: { nickname, avatar, gender, birthday } }) => {
      if (nickname !== undefined) {
        if (!nickname.trim() || nickname.length > 20) refuse(400, 'INVALID_NICKNAME', '昵称需要1到20个字')
        member.nickname = nickname
      }
      if (avatar !== undefined) member.avatar = avatar
      if (birthday !== undefined) member.birthday = birthday
      // Takes 1 as a number or as text; whatever else was sent becomes 0.
      if (gender !== undefined) member.gender = Number(gender) === 1 ? 1 : 0
      return platformDetail(member)
    },
  )

  /** Accounts that are gone aren't found; those that wait for their end are. */
  const find = (test: (member: Member) => boolean) =>
    all.find((one) => (!one.removedAt || now() < one.removedAt + removalWait) && test(one))

  return {
    demo,
    find,
    // Typed as "138 0000 0001", a number still finds 13800000001, but the area code has to match
    // exactly. Visitors have no number, which is why mobile must be given before anything is
    // compared.
    byPhone: ({ area_code, mobile }: Phone) =>
      find((one) => !!mobile && one.mobile === digitsOf(mobile) && one.area_code === area_code),
    add(some: Partial<Member>) {
      // The first member added after the eight of the demo gets id 9.
      const member = newMember(all.length + 1, { created_at: serverTime(now()), ...some })
      all.push(member)
      return member
    },
  }
}

/** The full address of a picture of the object store. */
export const picture = (path: string) => path && `oss://${path}`
