import { cloudRoomApi } from '@/api/CloudRoomApi'
import type { CourseFee } from '@/api/records/rooms'
import { tellRefusal } from '@/hooks/asking/failures'
import { dialog } from '@/shell'
import type { Visit } from './use-visit'

const title = '提示信息'

export const askToStart = (visit: Visit) => visit.ask({ title, content: '确定开始直播？' })

export const askToExit = (visit: Visit) => visit.ask({ title, content: '确认退出直播间？' })

/** The way on when a room didn't open as it should: another try, or out. */
export async function offerRetry(visit: Visit, content: string, cancel: string, retry: () => unknown) {
  if (visit.isOver) return
  const retries = await dialog({ content, confirm: '重试', cancel })
  if (visit.isOver) return
  if (retries) await retry()
  else visit.leave()
}

/** The coach of a paid class sees their fee first. When it can't be read, the class goes on. */
export async function askToEnd(visit: Visit) {
  if (!(await visit.ask({ title, content: '确定结束直播？' }))) return false
  if (visit.courseInfo.is_activity_course) return true
  try {
    const fee = await cloudRoomApi.getCourseFee(visit.coursePlanId, visit.hall_id)
    return !visit.isOver && (await visit.ask({ title: '确认课时费', content: feeText(fee ?? {}) }))
  } catch (error) {
    tellRefusal(error)
    return false
  }
}

export function feeText({ sign_number, experience_member, course_fee, is_confirmed }: CourseFee) {
  const figures = `上课人数: ${sign_number || 0} 体验人数: ${experience_member || 0} 课时费: ${course_fee || 0}`
  return is_confirmed ? figures : `${figures}\n课时费还没确认，请联系管理员`
}
