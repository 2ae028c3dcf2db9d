/*
 * Fills an empty studio with a lively community: neighbours as members, recent and older posts,
 * praise, comments, followers and notices. People come first, since posts need authors; each post
 * is then written before `answer` lets others react to it. Times are all counted back from one
 * reading of the clock, and reactions are placed after what they react to. Marking notices as read
 * comes last, once everything that causes them is done.
 */
import type { Member } from '../account/data/members.ts'
import { members } from '../account/members.ts'
import { chanceOf } from '../chance.ts'
import type { Studio } from '../core.ts'
import { pictureOf, type Shape, type Subject } from '../media/library.ts'
import { comments } from './comments.ts'
import { neighbours } from './data/neighbours.ts'
import { afterthoughts, doings, postRows, remarks, type PostRow } from './data/posts.ts'
import { notices } from './notices.ts'
import type { Post } from './post.ts'
import { posts } from './posts.ts'
import { profiles } from './profiles.ts'

const hour = 3600_000
const olderPosts = 300

/**
 * Posts and avatars take the bare path, without the storage prefix.
 */
const pathOf = (...picture: Parameters<typeof pictureOf>) => pictureOf(...picture).replace('oss://', '')
const shapes: Shape[] = ['landscape', 'square', 'portrait']

/**
 * Everything follows from the index. Index 20 takes doing 9 and afterthought 6, neighbour 4 (100 %
 * 12), and three pictures: sea, plant and park. With at most nine pictures and eleven doings, no
 * subject comes twice in a post.
 */
function olderRow(_: unknown, index: number): PostRow {
  const [doing] = doings[index % doings.length]!
  const count = [1, 3, 2, 1, 4, 6, 1, 3, 9, 2, 5, 3, 7][index % 13]!
  const pictures = Array.from(
    { length: count },
    (_, next): Subject => doings[(index + next) % doings.length]![1],
  )
  return [
    (index * 5) % neighbours.length,
    `${doing}，${afterthoughts[index % afterthoughts.length]}`,
    pictures,
  ]
}

/** What the community holds before anybody opens the app. */
export function demoCommunity(studio: Studio) {
  const people = studio.use(members)
  const { add, praise, collect } = studio.use(posts)
  const talk = studio.use(comments)
  const { follow } = studio.use(profiles)
  const { markRead } = studio.use(notices)
  const { plain, vip, coach } = people.demo
  const chance = chanceOf('community')
  const now = studio.now()

  const crowd = neighbours.map(([nickname, isMan], index) =>
    people.add({
      nickname,
      gender: isMan ? 1 : 0,
      avatar: pathOf(isMan ? 'man-face' : 'woman-face', index, 'square'),
    }),
  )
  // Each neighbour is drawn separately, so `share` is a likelihood and not a fixed number.
  // `besides` keeps members from reacting to themselves.
  const some = (share: number, besides?: Member) => crowd.filter((one) => one !== besides && chance() < share)
  // Within a day after `from`, but not later than now: for a post two hours old, somewhere in
  // those two hours.
  const since = (from: number) => from + chance() * Math.min(now - from, 24 * hour)

  function write([who, text, subjects]: PostRow, index: number) {
    // Index 0 is 18 minutes old, and each further post five hours older. One in three is
    // recommended, starting with index 1.
    return add({
      author: typeof who === 'number' ? crowd[who]! : people.demo[who],
      text,
      pictures: subjects.map((subject, next) => pathOf(subject, index + next, shapes[index % shapes.length])),
      at: now - (0.3 + index * 5) * hour,
      isRecommended: index % 3 === 1,
    })
  }

  // At 0.7, about 70% of the others praise the post, 17.5% collect it and 35% comment on it.
  function answer(post: Post, liveliness: number) {
    for (const member of some(liveliness, post.author)) praise(member, post, since(post.at))
    for (const member of some(liveliness / 4, post.author)) collect(member, post, since(post.at))
    for (const member of some(liveliness / 2, post.author)) {
      // No two say the same under one post.
      const remark = remarks[(post.id + crowd.indexOf(member)) % remarks.length]!
      const comment = talk.add(member, post, remark, since(post.at))
      for (const other of some(liveliness / 6, member)) talk.praise(other, comment, since(comment.at))
    }
  }

  const latest = postRows.map(write)
  for (const post of latest) answer(post, 0.7)
  // The index goes on where the latest posts stop, so the older ones follow them in time without a
  // gap.
  Array.from({ length: olderPosts }, olderRow).forEach((row, index) =>
    answer(write(row, latest.length + index), 0.25),
  )

  // The retreat is what everybody talks about: its comments fill several pages.
  const retreat = latest[1]!
  // Each neighbour speaks once more here, on top of what `answer` may have added.
  crowd.forEach((member, index) => talk.add(member, retreat, remarks[index]!, since(retreat.at)))
  for (const member of [plain, vip]) {
    const comment = talk.add(member, retreat, '已经开始期待下一期了', since(retreat.at))
    talk.praise(coach, comment, since(comment.at))
    for (const post of [retreat, latest[3]!]) collect(member, post, since(post.at))
    follow(member, coach, now - 200 * hour)
  }

  for (const member of [plain, vip, coach, ...crowd]) {
    // Only neighbours are drawn as fans; what the demo members follow is set by hand, below and
    // above.
    for (const fan of some(0.5, member)) follow(fan, member, now - chance() * 100 * hour)
  }
  for (const member of [plain, vip, coach]) {
    for (const index of [0, 2, 3, 7]) follow(member, crowd[index]!, now - 300 * hour)
    // The retreat post is only 5.3 hours old, so the notices it brought the coach are all later
    // than this mark.
    markRead(member, now - 8 * hour)
  }
}
