import { isPast } from './time'

interface ActivityTimes {
  /** 11 sign-up open, 12 paused, 13 over. */
  status: number
  signup_start_time: string
  signup_end_time: string
  end_time: string
}

/** What an activity shows: the server's status, 14 while it runs with sign-up closed, or 15 before sign-up opens. */
export function deriveActivityStatus({
  status,
  signup_start_time,
  signup_end_time,
  end_time,
}: ActivityTimes) {
  if (status === 11 && !isPast(signup_start_time)) return 15
  return isPast(signup_end_time) && !isPast(end_time) ? 14 : status
}

/** It ended more than a day ago. */
export const oneDayEnd = ({ end_time }: { end_time?: string | null }) => isPast(end_time, 86_400_000)

/** Of places or registrations: 0, none and 99999 all mean that there is no limit. */
export const limitOf = (limit: number | null | undefined) => (limit && limit !== 99999 ? limit : Infinity)

/** To a live class: from half an hour before it. */
export const isSignInOpen = (start: string | null | undefined) => isPast(start, -30 * 60_000)
