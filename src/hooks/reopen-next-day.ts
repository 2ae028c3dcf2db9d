import { onReshow, reopen } from '@/shell'
import { formatTime } from '@/utils/time'

/** For a page that offers the coming days: left open overnight, it would call yesterday today. */
export function reopenNextDay() {
  const today = formatTime(Date.now())
  onReshow(() => void (today !== formatTime(Date.now()) && reopen()))
}
