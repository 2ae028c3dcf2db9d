/*
 * Holds the posts in memory and handles publishing, editing, deleting, praising, collecting and
 * reporting. Requests get their post through find, which refuses missing and deleted ones, and
 * changes are made on the stored object itself. Praise and collection also go through tell, so the
 * author gets a notice; taking either back sends none.
 */
import type { Member } from '../account/data/members.ts'
import { refuse } from '../answers.ts'
import type { Studio } from '../core.ts'
import { notices } from './notices.ts'
import type { Post } from './post.ts'

interface PublishRequest {
  id: number
  info: string
  content: { images?: unknown }
}

const mostPictures = 9
/**
 * Accepts cover/3.jpg: a first part of word characters or hyphens, a slash, then anything without
 * a colon, question mark or hash. A full web address fails at its colon.
 */
const isPath = (path: unknown): path is string => typeof path === 'string' && /^[\w-]+\/[^:?#]+$/.test(path)

/** Writing posts, and what members do with them. */
export function posts(studio: Studio) {
  const { now } = studio
  const { tell } = studio.use(notices)
  // Deleting only sets a flag and must not shorten this list, because the next id is its length
  // plus one: after three posts, one of them deleted, the next is still 4.
  const written: Post[] = []

  /** The latest first. */
  const all = () => written.filter(({ isDeleted }) => !isDeleted).sort((a, b) => b.at - a.at || b.id - a.id)
  const lookUp = (id: unknown) => written.find((post) => post.id === Number(id) && !post.isDeleted)
  const find = (id: unknown) => lookUp(id) ?? refuse(400, 'MESSAGE_NOT_FOUND', '该作品不存在或已被删除')

  function own(member: Member, id: unknown) {
    const post = find(id)
    return post.author === member ? post : refuse(403, 'FORBIDDEN', '只能修改自己的作品')
  }

  function add(some: Pick<Post, 'author' | 'text' | 'pictures' | 'at' | 'isRecommended'>) {
    const id = written.length + 1
    const post: Post = { ...some, id, praisedBy: new Set(), collectedBy: new Map(), reportedBy: new Map() }
    written.push(post)
    return post
  }

  function praise(from: Member, post: Post, at: number) {
    post.praisedBy.add(from)
    tell({ type: 'praise', from, to: post.author, post, at })
  }

  function collect(from: Member, post: Post, at: number) {
    post.collectedBy.set(from, at)
    tell({ type: 'collection', from, to: post.author, post, at })
  }

  studio.post<PublishRequest>('moment/message/member/publish', ({ member, body: { id, info, content } }) => {
    const pictures: unknown[] = Array.isArray(content?.images) ? content.images : []
    if (!pictures.length || pictures.length > mostPictures || !pictures.every(isPath)) {
      refuse(400, 'INVALID_PICTURES', `请上传1到${mostPictures}张图片`)
    }
    const words = { text: String(info ?? ''), pictures }
    // Editing replaces only text and pictures, so date, praise and collections stay. Without an
    // id, or with 0, a new post is made.
    const post = id ? Object.assign(own(member, id), words) : add({ ...words, author: member, at: now() })
    return { id: post.id }
  })

  studio.post('moment/message/member/delete', ({ member, body }) => {
    own(member, body.id).isDeleted = true
    return true
  })

  studio.post('moment/message/member/praise', ({ member, body }) => {
    const post = find(body.id)
    // One request toggles: delete returns true when the praise was there and is now gone; only
    // otherwise is it added.
    if (!post.praisedBy.delete(member)) praise(member, post, now())
    return true
  })

  studio.post('moment/message/member/collection', ({ member, body }) => {
    // Collecting again overwrites the time, which moves the post to the front of the member's
    // collection.
    collect(member, find(body.message_id), now())
    return true
  })

  studio.post('moment/message/member/collection-cancel', ({ member, body }) => {
    find(body.message_id).collectedBy.delete(member)
    return true
  })

  studio.post<{ id: number; reason: string }>('moment/message/member/report', ({ member, body }) => {
    // The reason is checked before set runs, so an empty one leaves no report; a second report
    // replaces the first reason.
    find(body.id).reportedBy.set(member, body.reason || refuse(400, 'NO_REASON', '请选择违规类型'))
    return true
  })

  return { all, lookUp, find, add, praise, collect }
}
