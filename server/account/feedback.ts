/*
 * Keeps what members write about the app in one list in memory and answers two routes from it: one
 * pages through the caller's own entries, the other checks a new entry and stores it. New entries
 * and the two of the demo alike go through add, so the numbering and the order are settled in one
 * place.
 */
import dayjs from 'dayjs'
import type { Feedback } from '../../src/api/ActivityMemberApi.ts'
import { paged, refuse } from '../answers.ts'
import type { Studio } from '../core.ts'
import { serverTime } from '../formats.ts'
import { pictureOf } from '../media/library.ts'
import type { Member } from './data/members.ts'
import { members, picture } from './members.ts'

/** What members tell the studio about the app, and what it answered. */
export function feedback({ post, use, now }: Studio) {
  /** The latest first. */
  const all: { member: Member; entry: Feedback }[] = []

  function add(member: Member, entry: Omit<Feedback, 'id' | 'created_at'>, daysAgo = 0) {
    const created_at = serverTime(dayjs(now()).subtract(daysAgo, 'day').valueOf())
    // The id is read before the entry goes in, so the first gets 1; ids stay unique because
    // nothing is taken out.
    all.unshift({ member, entry: { id: all.length + 1, created_at, ...entry } })
  }

  post('platform/member/feedback/list', ({ member, body }) => {
    const own = all.filter((one) => one.member === member).map(({ entry }) => entry)
    return paged(own, body)
  })

  post('platform/member/feedback/save', ({ member, body: { content, images = [] } }) => {
    // Trimming only tests for blank text. The limit of 200 counts the blanks around it too, and
    // the text is kept as it was typed.
    if (typeof content !== 'string' || !content.trim() || content.length > 200) {
      refuse(400, 'INVALID_CONTENT', '反馈内容需要1到200个字')
    }
    if (!Array.isArray(images) || images.length > 4) refuse(400, 'INVALID_IMAGES', '最多上传4张图片')
    add(member, { content, images: images.map(picture), reply: [] })
    return true
  })

  const { plain } = use(members).demo
  const reply = [{ content: '谢谢你的建议！跟练课已经可以投屏了，在播放页点一下投屏按钮就好。' }]
  // The older entry has to be added first, 21 days back and then 2, or the list would no longer
  // run from the latest.
  add(plain, { content: '希望跟练课可以投到电视上，手机屏幕看不清动作。', images: [], reply }, 21)
  const images = [pictureOf('studio', 4), pictureOf('props', 2)]
  add(plain, { content: '静安店靠窗的教室下午有点晒，辅具架上的瑜伽砖也不太够用。', images, reply: [] }, 2)
}
