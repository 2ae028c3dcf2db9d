import { cloudRoomApi } from '@/api/CloudRoomApi'
import type { CourseFee } from '@/api/records/rooms'
import { noteFailure } from '@/hooks/asking/failures'
import type { Visit } from './use-visit'

const title = '提示信息'

export const askToStart = (visit: Visit) => visit.ask({ title, content: '确定开始直播？' })

export const askToExit = (visit: Visit) => visit.ask({ title, content: '确认退出直播间？' })

/** The coach of a paid class sees their fee first. Without it the class goes on. */
export async function askToEnd(visit: Visit) {
  if (!(await visit.ask({ title, content: '确定结束直播？' }))) return false
  if (visit.courseInfo.is_activity_course) return true
  try {
    const fee = await cloudRoomApi.getCourseFee(visit.coursePlanId, visit.hall_id)
    return !visit.isOver && (await visit.ask({ title: '确认课时费', content: feeText(fee ?? {}) }))
  } catch (error) {
    noteFailure(error)
    return false
  }
}

export function feeText({ sign_number, experience_member, course_fee, is_confirmed }: CourseFee) {
  const figures = `上课人数: ${sign_number || 0} 体验人数: ${experience_member || 0} 课时费: ${course_fee || 0}`
  return is_confirmed ? figures : `${figures}\n课时费还没确认，请联系管理员`
}
