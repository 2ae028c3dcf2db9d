import type { Activity } from '@/api/records/activities'
import { formatTime } from '@/utils/time'

/** The server's text for a moment so far from now. */
export const inMinutes = (minutes: number) => formatTime(Date.now() + minutes * 60_000, 'YYYY-MM-DD HH:mm:ss')
export const inDays = (days: number) => inMinutes(days * 24 * 60)

/** One that is open for sign-up and says no more than it must. */
export const activity = (some: Partial<Activity> = {}): Activity => ({
  id: 1,
  title: '静修营',
  type: 1,
  status: 11,
  signup_start_time: inDays(-5),
  signup_end_time: inDays(5),
  start_time: inDays(-5),
  end_time: inDays(10),
  ...some,
})
