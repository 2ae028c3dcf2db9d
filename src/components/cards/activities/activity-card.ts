import type { Activity } from '@/api/records/activities'
import { deriveActivityStatus, limitOf, oneDayEnd } from '@/utils/activity-status'
import { isCamp, placeInCity, shortDates, withClassCount } from '@/utils/activity-texts'

const actions: Record<number, { label: string; isGreyed?: boolean }> = {
  11: { label: '报名' },
  12: { label: '查看' },
  13: { label: '已结束', isGreyed: true },
  14: { label: '查看' },
  15: { label: '查看' },
}

/** A camp is dated by its classes. */
function dateRange(activity: Activity) {
  if (!isCamp(activity)) return shortDates(activity)
  return shortDates({
    type: activity.type,
    participation_start_time: activity.batch_attend_class_start_time,
    participation_end_time: activity.batch_attend_class_end_time,
  })
}

/** What the card of an activity shows at this moment. */
export function activityCard(activity: Activity) {
  const newStatus = deriveActivityStatus(activity)
  const signedUp = activity.users_count ?? 0
  const enrolled = signedUp + (activity.virtual_users ?? 0)
  const isFull = newStatus === 11 && signedUp >= limitOf(activity.participation_limit)
  const whenAndWhere = [dateRange(activity), placeInCity(activity.address)].filter(Boolean).join(' ｜ ')
  return {
    newStatus,
    oneDayEnd: oneDayEnd(activity),
    line: withClassCount(whenAndWhere, activity.batch_attend_class_count, '｜'),
    covers: activity.image_urls?.slice(0, 3) ?? [],
    enrolled,
    avatars: activity.activity_users?.slice(0, Math.min(4, enrolled)) ?? [],
    action: isFull ? { label: '已满员', isGreyed: true } : actions[newStatus],
  }
}
