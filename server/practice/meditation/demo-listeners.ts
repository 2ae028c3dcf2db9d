/*
 * Fills the studio with what the demo's members heard, collected and wrote on audios. It stores
 * nothing itself, but goes through the functions of the studies, collections and comments, so the
 * entries look like those made later.
 */
import { members } from '../../account/members.ts'
import type { Studio } from '../../core.ts'
import { collections } from '../courses/collections.ts'
import { comments } from '../courses/comments.ts'
import { admin, by, type Author } from '../courses/data/comments.ts'
import { demoStudies } from '../courses/demo-studies.ts'
import { audios } from './audios.ts'
import { listenerComments } from './data/comments.ts'

const hour = 3600_000

/** What was heard, collected and written before the demo began. */
export function demoListeners({ use, now }: Studio) {
  const { plain, vip } = use(members).demo
  const { onShow } = use(audios)
  const { practised } = use(demoStudies)
  const { add: collect } = use(collections)
  const { add: write } = use(comments)

  // The comment is written first because the reply needs its id as pid. The reply is dated an hour
  // later, and a comment 118 hours old starts with 13 praises.
  function wrote(author: Author, courseId: number, hoursAgo: number, content: string, reply?: string) {
    const at = now() - hoursAgo * hour
    const { id } = write({ courseId, author, content, at, earlierPraises: Math.floor(hoursAgo / 9) })
    if (reply) write({ courseId, pid: id, author: admin, content: reply, at: at + hour })
  }

  // The more an audio is heard, the more is said about it.
  for (const { card, plays } of onShow) {
    // An audio with 30000 plays gets the first four comments, 3, 29, 55 and 81 hours old. The
    // slice ends with the list, however high the plays.
    listenerComments.slice(0, Math.floor(plays / 7000)).forEach(([nickname, content, reply], index) => {
      wrote(by(nickname, 20 + index), card.id, 3 + index * 26, content, reply)
    })
  }

  // In collect, kind 3 stands for audios and kind 4 for albums.
  for (const member of [plain, vip]) {
    practised(member, 11, 12)
    practised(member, 7, 5)
    practised(member, 1, 2)
    for (const id of [51, 7, 9, 1]) collect(member, 3, id)
    collect(member, 4, 1)
    wrote(member, 7, 118, '开会前听了一遍，心跳慢下来了。')
  }
  wrote(plain, 1, 46, '可以整夜循环播放吗？', '可以的，播放器默认开启单曲循环。祝好梦。')
  wrote(vip, 3, 70, '扫描到肩膀才发现自己一直耸着。', '觉察到了，放松就已经开始了。')
  practised(plain, 5, 0, { stoppedAt: 72 })
  practised(vip, 8, 0, { stoppedAt: 105 })
}
