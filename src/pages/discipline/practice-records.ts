/*
 * Turns raw practice records into what a list can show: a label, icon and colours per type, a
 * title, a status text, and rows gathered under calendar days. The lookups fall back to empty
 * text, so an unknown type or status still renders. Everything here works from its arguments
 * alone, apart from the current year, which decides how a day is written.
 */
import type { PracticeRecord } from '@/api/DisciplineApi'
import { isThisYear } from '@/utils/comment-time'
import { formatTime, hms } from '@/utils/time'

// @unocss-include
const groupClass = { icon: 'i-ph-users-three-duotone', colours: 'bg-tint text-accent' }
/**
 * UnoCSS finds class names by scanning the source text, so they stay whole literals here; names
 * pieced together at run time would get no styles.
 */
const privateClass = { icon: 'i-ph-person-simple-tai-chi-duotone', colours: 'bg-warning-tint text-warning' }

const practiceTypes: Record<number, { name: string; icon: string; colours: string }> = {
  1: { name: '线上团课', ...groupClass },
  2: { name: '线上小班课', ...groupClass },
  3: { name: '线上私教', ...privateClass },
  4: { name: '上门私教', ...privateClass },
  5: { name: '到店私教', ...privateClass },
  6: { name: '门店团课', ...groupClass },
  7: { name: '门店小班课', ...groupClass },
  8: { name: '门店私教课', ...privateClass },
  9: { name: '门店企业课 ', ...groupClass },
  10: { name: '跟练课', icon: 'i-ph-play-circle-duotone', colours: 'bg-success-tint text-success' },
  11: { name: '系统课', icon: 'i-ph-books-duotone', colours: 'bg-info-tint text-info' },
  12: { name: '录播课', icon: 'i-ph-monitor-play-duotone', colours: 'bg-danger-tint text-danger' },
  13: { name: '冥想', icon: 'i-ph-moon-stars-duotone', colours: 'bg-info-tint text-info' },
}

/**
 * An unknown type gets an empty name but the group look, so callers can read icon and colours
 * without a check.
 */
export const practiceTypeOf = (type: number) => practiceTypes[type] ?? { name: '', ...groupClass }

export const isSystemCourse = ({ course_type }: PracticeRecord) => course_type === 11

/** A system course's record names the course, a hyphen, and the lesson. */
export function titleOf(record: PracticeRecord) {
  const content = record.content ?? ''
  // Only the first hyphen cuts: "A-B-C" gives "B-C". Without a hyphen indexOf gives -1, so the
  // slice starts at 0 and keeps the whole text.
  return isSystemCourse(record) ? content.slice(content.indexOf('-') + 1) : content
}

export function statusOf({ status, properties }: PracticeRecord) {
  // A missing or zero play_time falls through to the lookup, which has no entry for status 0 and
  // so gives an empty text.
  if (status === 0 && properties?.play_time) return `暂存至${hms(properties.play_time)}`
  return { 1: '已完成', 2: '未完成' }[status] ?? ''
}

export interface PracticeDay {
  /** "YYYY-MM-DD" */
  date: string
  shortDate: string
  items: PracticeRecord[]
}

/** Days and their records stay in the order in which they came. */
export function groupRecordsByDay(records: PracticeRecord[]): PracticeDay[] {
  const days = new Map<string, PracticeDay>()
  for (const record of records) {
    const date = formatTime(record.started_at)
    // Records of one day join the same entry even when others stand between them.
    if (!days.has(date)) {
      const shortDate = formatTime(date, isThisYear(date) ? 'MM月DD日' : 'YYYY年MM月DD日')
      days.set(date, { date, shortDate, items: [] })
    }
    days.get(date)!.items.push(record)
  }
  // A Map yields its entries in the order of insertion, so a day stands where its first record
  // came.
  return [...days.values()]
}
