/*
 * Keeps comments on the recorded classes themselves, newest first. At the start each class gets
 * some of the demo comments; a member's new one is built at once but joins its class only when the
 * agenda runs it.
 */
import { picture } from '../../account/members.ts'
import { agenda } from '../../agenda.ts'
import { paged, refuse } from '../../answers.ts'
import type { Studio } from '../../core.ts'
import { serverTime } from '../../formats.ts'
import { pictureOf } from '../../media/library.ts'
import { demoComments } from './data/videos.ts'
import { videos } from './videos.ts'

/** Nobody reviews comments in the demo: they pass by themselves after this time. */
const reviewTime = 60_000

/** What members write below recorded classes. */
export function videoComments({ get, post, use, now }: Studio) {
  const { all, find } = use(videos)
  // One counter for comments and replies of all classes, so no two share an id.
  let lastId = 0

  function written(content: string, at: number) {
    return { id: ++lastId, content, created_at: serverTime(at), updated_at: serverTime(at) }
  }

  for (const video of all) {
    // With four demo comments, class 1 gets 3 of them, class 2 gets 1 and class 5 none.
    const some = demoComments.slice(0, (video.id * 3) % (demoComments.length + 1))
    video.comments = some.map(([name, content, reply], index) => {
      // Earlier entries get later times: three comments lie 291, 194 and 97 minutes after the
      // class.
      const at = Date.parse(video.createdAt) + (some.length - index) * 97 * 60_000
      return {
        ...written(content, at),
        member: { name, avatar: pictureOf('woman-face', index, 'square') },
        comments: reply ? [written(reply, at + 40 * 60_000)] : [],
      }
    })
  }

  get('mix/video/index/comments', ({ query, viewer }) => paged(find(query.id, viewer).comments, query))

  post('mix/video/member/comment/create', ({ member, body }) => {
    const video = find(body.video_id, member)
    const content = String(body.content ?? '').trim() || refuse(400, 'EMPTY_COMMENT', '请输入留言')
    // Id and time are those of sending, not of appearing.
    const comment = {
      ...written(content, now()),
      member: { name: member.nickname, avatar: picture(member.avatar) },
    }
    // Put in front, where readers expect the newest.
    use(agenda).at(now() + reviewTime, () => video.comments.unshift(comment))
  })
}
