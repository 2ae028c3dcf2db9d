import type { Interval } from '@/api/records/private-classes'
import { formatTime, parseServerTime } from '@/utils/time'

export interface TimeSlot {
  /** "09:00"; of a range "10:05～10:55". */
  date: string
  /** "2030-01-31 09:00": what the member chooses. */
  date_at: string
  disable?: true
  isRange?: true
}

const msOf = (time?: string) => parseServerTime(time).getTime()

/** The starts from the first to the last, `step` minutes apart. One at either end of an interval is free. */
export function buildTimeSlots(
  first: string | undefined,
  last: string | undefined,
  step: number,
  unavailable: Interval[],
): TimeSlot[] {
  const slots: TimeSlot[] = []
  for (let start = msOf(first); start <= msOf(last); start += step * 60_000) {
    const date_at = formatTime(start, 'YYYY-MM-DD HH:mm')
    const at = msOf(date_at)
    const isTaken = unavailable.some(({ start_at, end_at }) => msOf(start_at) < at && at < msOf(end_at))
    slots.push({ date: formatTime(start, 'HH:mm'), date_at, ...(isTaken && { disable: true }) })
  }
  return slots
}

/** Unavailable starts that follow one another become one entry. */
export function mergeUnavailableSlots(slots: TimeSlot[]): TimeSlot[] {
  const merged: TimeSlot[] = []
  for (const slot of slots) {
    const run = merged.at(-1)
    if (slot.disable && run?.disable) {
      run.date = `${formatTime(run.date_at, 'HH:mm')}～${slot.date}`
      run.isRange = true
    } else merged.push({ ...slot })
  }
  return merged
}
