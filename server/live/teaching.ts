import type { Courseware } from '../../src/api/CloudRoomApi.ts'
import { isHost, type CourseFee } from '../../src/api/records/rooms.ts'
import { refuse } from '../answers.ts'
import type { Studio } from '../core.ts'
import { courseware } from './data/courseware.ts'
import { rooms } from './rooms.ts'

/** What a coach shows in a class, and what they earn with it. */
export function teaching({ get, post, use }: Studio) {
  const { find, roleIn } = use(rooms)

  get('cloudroom/room/courseware/detail', ({ member, query }): Courseware => {
    const content = member && courseware[Number(query.id)]
    return { content: content ?? refuse(400, 'COURSEWARE_NOT_FOUND', '课件不存在') }
  })

  /** An open class asks without a plan, and has no fee. */
  post<{ course_plan_id: number }>(
    'hall/course/member/coach-course-plan/get-course-fee',
    ({ member, body }): CourseFee | undefined => {
      const room = find(body.course_plan_id)
      if (room && !isHost(roleIn(room.id, member.id))) refuse(400, 'NOT_A_HOST', '只有教练可以查看课时费')
      return room?.fee?.()
    },
  )
}
