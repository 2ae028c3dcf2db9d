/*
 * Keeps the comments on courses and their lessons in one array, filled with the demo's rows at the
 * start and added to by members. Replies are comments too, tied to their parent by `pid`. The id
 * of a comment is its place in the array plus one, so nothing may be removed from it or reordered.
 * Each answer goes through `describe`, which works out counts and the viewer's own praise at that
 * moment.
 */
import type { ShortVideoComment } from '../../../src/api/ShortVideoApi.ts'
import type { Member } from '../../account/data/members.ts'
import { picture } from '../../account/members.ts'
import { paged, refuse } from '../../answers.ts'
import type { Studio } from '../../core.ts'
import { serverTime } from '../../formats.ts'
import { catalogue } from './catalogue.ts'
import { commentRows, type Author } from './data/comments.ts'

export interface Comment {
  id: number
  courseId: number
  lessonId: number
  /** The comment that it answers, or 0. */
  pid: number
  author: Author | Member
  content: string
  at: number
  /** Of people who aren't in the demo, and of those who are. */
  earlierPraises: number
  /**
   * Members are held by identity, so a praise counts once for each of them.
   */
  praisers: Set<Member>
}

interface Asked {
  source_id: number
  node_id: number
  comment_id: number
  pid: number
  content: string
  orderby: string
  page: number
  size: number
}

/** What members write about lessons and audios, with replies and praises. */
export function comments(studio: Studio) {
  const { get, post, now } = studio
  const courses = studio.use(catalogue)
  const all: Comment[] = []

  // What the caller gives overrides the blanks, such as the time of the demo's rows. Each comment
  // gets a Set of its own, so praises are never shared.
  function add(some: Pick<Comment, 'courseId' | 'author' | 'content'> & Partial<Comment>) {
    const blank = { id: all.length + 1, lessonId: 0, pid: 0, at: now(), earlierPraises: 0 }
    all.push({ ...blank, praisers: new Set(), ...some })
    return all.at(-1)!
  }

  for (const { lessonId, hoursAgo, praises, replies = [], ...row } of commentRows) {
    // The course is in the thousands of the lesson's id: 101001 belongs to course 101.
    const place = { courseId: Math.floor(lessonId / 1000), lessonId }
    const at = now() - hoursAgo * 3600_000
    const { id: pid } = add({ ...place, ...row, at, earlierPraises: praises })
    // Replies follow at steps of ten minutes: the second comes twenty minutes after its comment.
    replies.forEach((reply, index) => add({ ...place, ...reply, pid, at: at + (index + 1) * 600_000 }))
  }

  // Id 1 is at index 0. An id of 0, past the end or not a number finds nothing and is refused.
  const find = (id: unknown) => all[Number(id) - 1] ?? refuse(400, 'COMMENT_NOT_FOUND', '评论不存在')
  const repliesTo = ({ id }: Comment) => all.filter(({ pid }) => pid === id)

  // Calls itself for the replies, at most three of them at each level, while `reply_count` counts
  // all the direct ones. It comes to an end because a reply points to a comment that was there
  // before it.
  function describe(comment: Comment, viewer?: Member): ShortVideoComment {
    const { id, courseId, pid, author, content, at, earlierPraises, praisers } = comment
    const replies = repliesTo(comment)
    return {
      id,
      source_id: courseId,
      pid,
      user_name: author.nickname,
      avatar: picture(author.avatar),
      member_type: 'isAdmin' in author ? 'admin' : 'member',
      content,
      create_time: serverTime(at),
      praise_count: earlierPraises + praisers.size,
      userPraise: !!viewer && praisers.has(viewer),
      reply_count: replies.length,
      replys: replies.slice(0, 3).map((reply) => describe(reply, viewer)),
    }
  }

  post<Asked>('shortvideo/comment/list', ({ viewer, body }) => {
    // The filters make a new array, so the sorting leaves `all` and the ids that rest on its order
    // alone. Without a `node_id` the comments of all the course's lessons are found.
    const found = all
      .filter(({ pid, courseId }) => !pid && courseId === Number(body.source_id))
      .filter(({ lessonId }) => !body.node_id || lessonId === Number(body.node_id))
      .sort((a, b) => b.at - a.at || b.id - a.id)
      .map((comment) => describe(comment, viewer))
    // Sorting is stable, so comments with equally many replies stay newest first.
    if (body.orderby === 'reply_count') found.sort((a, b) => b.reply_count - a.reply_count)
    return paged(found, body)
  })

  get('shortvideo/comment/detail', ({ viewer, query }) => describe(find(query.id), viewer))

  post<Asked>('shortvideo/comment/replys', ({ viewer, body }) => {
    // In the order in which they were added, unlike the list above.
    const replies = repliesTo(find(body.comment_id)).map((reply) => describe(reply, viewer))
    return paged(replies, body)
  })

  post<Asked>('shortvideo/comment/member/create', ({ member, body }) => {
    // Looked up first, so that a comment on an unknown course is refused before anything is
    // stored.
    const { id: courseId } = courses.find(body.source_id)
    const content = String(body.content ?? '')
    if (!content.trim()) refuse(400, 'EMPTY_COMMENT', '评论内容不能为空')
    // A reply to a comment that doesn't exist is refused; 0 or nothing makes a comment of its own.
    const pid = Number(body.pid) ? find(body.pid).id : 0
    return describe(add({ courseId, lessonId: Number(body.node_id) || 0, pid, author: member, content }))
  })

  post<Asked>('shortvideo/comment/member/praise', ({ member, body }) => {
    const { praisers } = find(body.comment_id)
    // `delete` tells whether the member was there, so one call praises and the next takes it back.
    if (!praisers.delete(member)) praisers.add(member)
    return { success: true }
  })

  return { add, all }
}
