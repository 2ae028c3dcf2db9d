/*
 * Keeps members' inboxes in memory and answers requests to count, list and mark what is in them.
 * Deeds come in through tell; reading goes through of, which hides notices from shielded members
 * and about deleted posts without removing them. Counting, listing and marking therefore work on
 * the same visible set.
 */
import type { MomentNotice } from '../../src/api/MomentApi.ts'
import type { Member } from '../account/data/members.ts'
import { picture } from '../account/members.ts'
import { paged, refuse } from '../answers.ts'
import type { Studio } from '../core.ts'
import { serverTime } from '../formats.ts'
import type { Post } from './post.ts'
import { relations } from './relations.ts'

/**
 * The numbers the app receives as type and sends back to filter the list.
 */
const types = { praise: 1, commentPraise: 2, comment: 3, follow: 4, collection: 5 }

interface Deed {
  type: keyof typeof types
  from: Member
  to: Member
  post?: Post
  at: number
}

/** What members are told of each other's deeds. */
export function notices(studio: Studio) {
  const { follows, shields } = studio.use(relations)
  const inboxes = new Map<Member, (Deed & { id: number; isRead: boolean })[]>()
  let lastId = 0

  const of = (member: Member) =>
    (inboxes.get(member) ?? []).filter(({ from, post }) => !shields.has(member, from) && !post?.isDeleted)

  /** Whoever praises, takes it back and praises again is told of once; every comment counts. */
  function tell(deed: Deed) {
    const { type, from, to, post } = deed
    const inbox = inboxes.get(to) ?? []
    // A follow has no post, so undefined matches undefined and a repeated follow by the same
    // member counts as known.
    const isKnown = inbox.some((one) => one.post === post && one.from === from && one.type === type)
    if (from === to || (isKnown && type !== 'comment')) return
    inbox.push({ ...deed, id: ++lastId, isRead: false })
    inboxes.set(to, inbox)
  }

  function markRead(member: Member, until = Infinity) {
    // The filtered list holds the stored notices themselves, so setting isRead here lasts. The
    // limit is inclusive, and a notice already read stays read.
    for (const notice of of(member)) notice.isRead ||= notice.at <= until
  }

  studio.get('moment/member/notice/count', ({ member }) => of(member).filter(({ isRead }) => !isRead).length)

  // A type of 0 or none lists everything. Notices of the same moment are ordered by id, the later
  // one first.
  studio.post<{ page: number; size: number; type: number }>('moment/member/notice/list', ({ member, body }) =>
    paged(
      of(member)
        .filter(({ type }) => !body.type || types[type] === Number(body.type))
        .sort((a, b) => b.at - a.at || b.id - a.id)
        .map(({ id, type, from, post, at, isRead }): MomentNotice => ({
          id,
          type: types[type],
          status: isRead ? 0 : 1,
          fromuid: from.id,
          user_name: from.nickname,
          avatar: picture(from.avatar),
          is_follow: follows.has(member, from),
          message: post && { front_cover: picture(post.pictures[0]!) },
          detail: post && { message_id: post.id },
          created_at: serverTime(at),
        })),
      body,
    ),
  )

  // Only the member's own visible notices are searched, so the id of another member's notice is
  // refused as not found.
  studio.post<{ id: number }>('moment/member/notice/status', ({ member, body }) => {
    const notice =
      of(member).find(({ id }) => id === Number(body.id)) ?? refuse(400, 'NOT_FOUND', '消息不存在')
    notice.isRead = true
    return true
  })

  studio.post('moment/member/notice/read-all', ({ member }) => {
    markRead(member)
    return true
  })

  return { tell, markRead }
}
