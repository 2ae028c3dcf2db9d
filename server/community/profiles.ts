/*
 * Answers requests for members' profiles and followed people, and carries out following,
 * unfollowing and shielding. Changes go into the relations follows and shields; the figures are
 * counted afresh from follows and the posts at each request, so no totals need keeping in step.
 * Requests that act on someone resolve the target through another first, which refuses unknown
 * members and oneself.
 */
import type { FollowedUser, MomentUser } from '../../src/api/MomentApi.ts'
import type { Member } from '../account/data/members.ts'
import { members, picture } from '../account/members.ts'
import { refuse } from '../answers.ts'
import type { Studio } from '../core.ts'
import { communityPage } from './formats.ts'
import { notices } from './notices.ts'
import { posts } from './posts.ts'
import { relations } from './relations.ts'

/** Members as the community shows them, and what they do with each other. */
export function profiles(studio: Studio) {
  const { get, post, now } = studio
  const people = studio.use(members)
  const { all } = studio.use(posts)
  const { tell } = studio.use(notices)
  const { follows, shields } = studio.use(relations)

  const lookUp = (id: unknown) => people.find((one) => one.id === Number(id))

  function another(member: Member, id: unknown) {
    const other = lookUp(id) ?? refuse(400, 'USER_NOT_FOUND', '用户不存在')
    return other === member ? refuse(400, 'ONESELF', '不能对自己进行此操作') : other
  }

  // Deleted posts are missing from all, so their praise and collections no longer count. Two posts
  // praised by 3 and 2 members give 5, even if some members are the same.
  function figuresOf(member: Member) {
    const own = all().filter(({ author }) => author === member)
    return {
      uid: member.id,
      nickname: member.nickname,
      follow_number: follows.from(member).length,
      fans_number: follows.to(member).length,
      praise_number: own.reduce((sum, { praisedBy }) => sum + praisedBy.size, 0),
      collection_count: own.reduce((sum, { collectedBy }) => sum + collectedBy.size, 0),
    }
  }

  // Following twice leaves the relation as it is, and tell drops the repeated notice. The time
  // given dates the notice only.
  function follow(from: Member, to: Member, at: number) {
    follows.add(from, to)
    tell({ type: 'follow', from, to, at })
  }

  get('moment/user/member/detail', ({ member }) => figuresOf(member))

  get('moment/user/detail', ({ viewer, query }): MomentUser | undefined => {
    const shown = lookUp(query.to_uid)
    if (!shown) return
    // 2 means that the viewer follows this member, 1 that they don't or that there is no viewer.
    const is_follow = follows.has(viewer, shown) ? 2 : 1
    return { ...figuresOf(shown), id: shown.id, avatar: picture(shown.avatar), is_follow }
  })

  // follows.from copies a set in order of insertion, so reversing puts the latest followed first
  // and leaves the relation alone.
  get('moment/user/member/follow-user-list', ({ member, query }) =>
    communityPage(follows.from(member).reverse(), query, ({ id, nickname, avatar }): FollowedUser => ({
      id,
      to_uid: id,
      nickname,
      avatar: picture(avatar),
    })),
  )

  post('moment/user/member/follow', ({ member, body }) => {
    follow(member, another(member, body.to_uid), now())
    return true
  })

  post('moment/user/member/cancel-follow', ({ member, body }) => {
    follows.remove(member, another(member, body.to_uid))
    return true
  })

  post('moment/message/member/shielding', ({ member, body }) => {
    if (body.type !== 1) refuse(400, 'INVALID_TYPE', '只能屏蔽用户')
    // A shield hides the other's posts from the feeds and their notices from the inbox; an
    // existing follow stays.
    shields.add(member, another(member, body.target_id))
    return true
  })

  return { follow }
}
