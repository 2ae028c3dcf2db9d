/*
 * Keeps the comments under posts and answers the calls to list, write and praise them. A new
 * comment is tested for links and long numbers: if it matches, it is held and only its author sees
 * it, otherwise the post's author is told. `add` and `praise` take the time as an argument, so
 * that the calls can pass the present and other code an earlier moment. `under` applies both the
 * hold and the viewer's shields.
 */
import type { MomentComment } from '../../src/api/MomentApi.ts'
import type { Member } from '../account/data/members.ts'
import { picture } from '../account/members.ts'
import { paged, refuse } from '../answers.ts'
import type { Studio } from '../core.ts'
import { timeLabel } from './formats.ts'
import { notices } from './notices.ts'
import type { Post } from './post.ts'
import { posts } from './posts.ts'
import { relations } from './relations.ts'

interface Comment {
  id: number
  post: Post
  author: Member
  text: string
  at: number
  /** Waits for review: only its author sees it. */
  isHeld: boolean
  praisedBy: Set<Member>
}

/** A link or a phone number may be an advertisement. */
const needsReview = /https?:|www\.|\d{7}/i

/** What members write under a post. */
export function comments(studio: Studio) {
  const { now } = studio
  const { find, lookUp } = studio.use(posts)
  const { tell } = studio.use(notices)
  const { shields } = studio.use(relations)
  // Ids are given by length, so a comment must never be removed from this list: the next one would
  // repeat an id.
  const all: Comment[] = []

  /** The latest first. */
  const under = (post: Post, viewer: Member | undefined) =>
    all
      .filter((comment) => comment.post === post)
      .filter(({ author, isHeld }) => (isHeld ? author === viewer : !shields.has(viewer, author)))
      .sort((a, b) => b.at - a.at || b.id - a.id)

  function add(author: Member, post: Post, text: string, at: number) {
    // '加我 13800000001' is held because it has seven digits in a row.
    const isHeld = needsReview.test(text)
    const comment: Comment = { id: all.length + 1, post, author, text, at, isHeld, praisedBy: new Set() }
    all.push(comment)
    if (!isHeld) tell({ type: 'comment', from: author, to: post.author, post, at })
    return comment
  }

  function praise(from: Member, comment: Comment, at: number) {
    // The set keeps a member once, but `tell` runs on each call, so the caller decides whether
    // this is new praise.
    comment.praisedBy.add(from)
    tell({ type: 'commentPraise', from, to: comment.author, post: comment.post, at })
  }

  studio.post('moment/comment/list', ({ viewer, body }) => {
    const post = lookUp(body.message_id)
    // A post that isn't there gives an empty page, while writing under it goes through `find`.
    const told = (post ? under(post, viewer) : []).map(
      ({ id, author, text, at, isHeld, praisedBy }): MomentComment => ({
        id,
        uid: author.id,
        user_name: author.nickname,
        avatar: picture(author.avatar),
        content: text,
        status: isHeld ? 0 : 1,
        created_at_label: timeLabel(at, now()),
        praise_count: viewer && praisedBy.has(viewer) ? 1 : 0,
        praise_allcount: praisedBy.size,
      }),
    )
    return paged(told, body)
  })

  studio.post('moment/member/comment/create', ({ member, body }) => {
    // Text of spaces only is trimmed to nothing and refused.
    const text = String(body.content ?? '').trim() || refuse(400, 'EMPTY_COMMENT', '评论内容不能为空')
    return { id: add(member, find(body.message_id), text, now()).id }
  })

  studio.post('moment/member/comment/praise', ({ member, body }) => {
    const comment =
      all.find(({ id }) => id === Number(body.source_id)) ?? refuse(400, 'NOT_FOUND', '评论不存在')
    // `delete` is true if the member had praised the comment, so a second tap takes the praise
    // back, and nobody is told of that.
    if (!comment.praisedBy.delete(member)) praise(member, comment, now())
    return true
  })

  return { under, add, praise }
}
