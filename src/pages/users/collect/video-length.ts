import { clockSeconds, formatMinutes } from '@/utils/time'

/** A video's "01:02:30" in whole minutes, or in seconds where that would be none. */
export function videoLength(duration: string | null | undefined): string {
  const seconds = duration ? clockSeconds(duration) : 0
  return seconds < 30 ? `${seconds}秒` : formatMinutes(seconds)
}
