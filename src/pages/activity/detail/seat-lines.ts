import type { Activity } from '@/api/records/activities'
import { deriveActivityStatus, limitOf } from '@/utils/activity-status'

/** How many places there are and how many are left; nothing where they have no limit. */
export function seatLines(activity: Activity): { all?: string; left?: string } {
  const places = limitOf(activity.participation_limit)
  if (places === Infinity) return {}
  const all = `${places}个名额`
  const left = places - (activity.participants ?? 0)
  if (left > 0) return { all, left: `${left < 5 ? '仅剩' : '剩余'} ${left}个名额` }
  const wouldSignUp =
    deriveActivityStatus(activity) === 11 && activity.users && activity.users.length < places
  return { all, left: wouldSignUp ? '已满员' : undefined }
}
