/*
 * Opens a collected meditation on the page for its kind, after checking login and then VIP.
 */
import type { CollectedItem } from '@/api/FollowCourseApi'
import { needLogin } from '@/hooks/account/need-login'
import { push } from '@/shell'
import { useAppStore } from '@/store'

type Meditation = Pick<CollectedItem, 'course_id' | 'course_type' | 'pay_type'>

export const isAudio = (course: Meditation) => course.course_type === 3

/** What is for VIP members leads the others to VIP. */
export function openMeditation(course: Meditation) {
  // Comes first, since the VIP mark below is read from the member's own data. A `pay_type` of 0
  // skips that check.
  if (!needLogin()) return
  if (course.pay_type && !useAppStore().userInfo.isMeditationVip) return push('/pages/users/vip/index')
  return push(isAudio(course) ? '/pages/meditate/audio' : '/pages/meditate/sound-detail', {
    id: course.course_id,
  })
}
