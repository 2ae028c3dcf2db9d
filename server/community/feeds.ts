/*
 * Answers the read requests for posts: feeds, a member's collection and a single post. Each list
 * starts from the undeleted posts, newest first, drops authors the viewer shields, narrows the
 * rest and cuts out one page; only the rows of that page are turned into messages. What a message
 * says about praise and collection depends on who looks, so the viewer is passed along the whole
 * way.
 */
import type { CollectedMessage, MomentDetail, MomentMessage } from '../../src/api/MomentApi.ts'
import type { Member } from '../account/data/members.ts'
import { picture } from '../account/members.ts'
import type { Call, Studio } from '../core.ts'
import { serverTime } from '../formats.ts'
import { comments } from './comments.ts'
import { communityPage, timeLabel } from './formats.ts'
import type { Post } from './post.ts'
import { posts } from './posts.ts'
import { relations } from './relations.ts'

/** Reading posts. The token says who looks: `from_uid` and "Member-Id" are anybody's to write. */
export function feeds(studio: Studio) {
  const { get, now } = studio
  const { all, lookUp } = studio.use(posts)
  const { under } = studio.use(comments)
  const { follows, shields } = studio.use(relations)

  const describe = (post: Post, viewer: Member | undefined): MomentMessage => ({
    id: post.id,
    uid: post.author.id,
    nickname: post.author.nickname,
    avatar: picture(post.author.avatar),
    info: post.text,
    content: { type: 'picture', images: post.pictures.map(picture), images_path: post.pictures },
    front_cover: picture(post.pictures[0]!),
    created_at: serverTime(post.at),
    created_at_label: timeLabel(post.at, now()),
    praise: !!viewer && post.praisedBy.has(viewer),
    praise_number: post.praisedBy.size,
    comment_count: under(post, viewer).length,
    collection: !!viewer && post.collectedBy.has(viewer),
    collection_count: post.collectedBy.size,
  })

  const seenBy = (viewer: Member | undefined) => all().filter(({ author }) => !shields.has(viewer, author))

  const feed = ({ viewer, query }: Call<unknown>, fits: (post: Post) => unknown) =>
    communityPage(seenBy(viewer).filter(fits), query, (post) => describe(post, viewer))

  get('moment/message/list', (call) => feed(call, (post) => call.query.tag !== '1' || post.isRecommended))

  // A missing uid becomes NaN, which equals no id, so the list is empty rather than full.
  get('moment/message/work-list', (call) => feed(call, ({ author }) => author.id === Number(call.query.uid)))

  get('moment/message/member/work-list', (call) => feed(call, ({ author }) => author === call.member))

  get('moment/message/member/follow-list', (call) => {
    const { member } = call
    return feed(call, ({ author }) => follows.has(member, author))
  })

  get('moment/message/member/collection-list', ({ member, query }) => {
    // The filter must come before the sort: it guarantees that both posts have a collection time
    // to compare. The latest collected comes first, whatever the age of the post.
    const collected = seenBy(member)
      .filter(({ collectedBy }) => collectedBy.has(member))
      .sort((a, b) => b.collectedBy.get(member)! - a.collectedBy.get(member)!)
    // The fields after the spread replace the post's own id and uid. Member 7 collecting post 12
    // gets row id 700012, while message_id keeps 12.
    return communityPage(collected, query, (post): CollectedMessage => ({
      ...describe(post, member),
      id: member.id * 100_000 + post.id,
      uid: member.id,
      message_id: post.id,
      member_id: post.author.id,
      member_nickname: post.author.nickname,
      member_avatar: picture(post.author.avatar),
    }))
  })

  get('moment/message/detail', ({ viewer, query }): MomentDetail | undefined => {
    const post = lookUp(query.id)
    if (!post) return
    // The detail names the two collection fields differently, so they are taken out before the
    // rest is spread.
    const { collection, collection_count, ...rest } = describe(post, viewer)
    return { ...rest, is_collection: collection, collection_number: collection_count }
  })
}
