/*
 * Seeds the chat with two groups, the pair conversations and one request to join. A group is
 * opened first, then its members are admitted, and only then are its lines replayed, because the
 * replay looks up the speaker's seat and admission is what creates it. Pair conversations have no
 * admission step and take their thread straight from `talk.between`.
 */
import { liveRole } from '../../src/api/records/rooms.ts'
import { noticeKinds } from '../../src/platform/chat/codes.ts'
import { $TIM } from '../../src/platform/chat/constants.ts'
import type { DemoName } from '../account/data/members.ts'
import { members } from '../account/members.ts'
import type { Studio } from '../core.ts'
import { pictureOf } from '../media/library.ts'
import { classTalk, friendsTalk, pairs, type Said } from './data/conversations.ts'
import { groups } from './groups.ts'
import type { Thread } from './thread.ts'
import { threads } from './threads.ts'

const { TYPES } = $TIM

/** The conversations that the demo members begin with. */
export function demoChats(studio: Studio) {
  const talk = studio.use(threads)
  const { open, admit, notify } = studio.use(groups)
  // Chat keys its members by string, so the account's id is converted here once for every use
  // below.
  const idOf = (name: DemoName) => String(studio.use(members).demo[name].id)
  const asMember = { fields: { UserType: liveRole.MEMBER } }

  function replay(thread: Thread, lines: Said[]) {
    for (const [minutesAgo, who, what] of lines) {
      const content = typeof what === 'string' ? { type: TYPES.MSG_TEXT, payload: { text: what } } : what
      // Whoever speaks has read what came before, so the speaker's seat is marked read ahead of
      // the new line. A line with `minutesAgo` 90 is dated 5,400,000 ms before now.
      talk.markRead(thread, thread.seats.get(idOf(who))!)
      talk.post(thread, idOf(who), content, { at: studio.now() - minutesAgo * 60_000 })
    }
  }

  const friends = open({
    groupID: '@TGS#friends',
    name: '晨练搭子',
    avatar: pictureOf('park', 1, 'square'),
    type: TYPES.GRP_WORK,
  })
  admit(friends.groupID, idOf('plain'), { ...asMember, role: TYPES.GRP_MBR_ROLE_OWNER })
  admit(friends.groupID, idOf('vip'), asMember)
  replay(friends.thread, friendsTalk)

  const lesson = open({
    groupID: '@TGS#class',
    name: '云课堂 肩颈班',
    avatar: pictureOf('group', 1, 'square'),
    type: TYPES.GRP_PUBLIC,
    joinOption: TYPES.JOIN_OPTIONS_NEED_PERMISSION,
    notification: '课前两小时请勿饱餐；身体不适请提前告诉老师。',
    fields: { RoomName: '肩颈舒缓小班' },
  })
  admit(lesson.groupID, idOf('coach'), {
    role: TYPES.GRP_MBR_ROLE_OWNER,
    nameCard: '周老师',
    fields: { UserType: liveRole.COACH },
  })
  admit(lesson.groupID, idOf('vip'), { ...asMember, role: TYPES.GRP_MBR_ROLE_ADMIN })
  admit(lesson.groupID, idOf('plain'), asMember)
  replay(lesson.thread, classTalk)

  for (const { between, talk: lines } of pairs)
    replay(talk.between(idOf(between[0]), idOf(between[1])), lines)
  // The applicant is not admitted here: the request lands among the coach's own notices, outside
  // the lesson's thread.
  notify(idOf('coach'), noticeKinds.wantsToJoin, lesson, idOf('fresh'))
}
