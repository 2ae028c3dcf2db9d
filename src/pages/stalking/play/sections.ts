import type { CourseSection } from '@/api/FollowCourseApi'
import { clockSeconds } from '@/utils/time'

/** A stretch of the film, in whole seconds. */
export interface Section {
  name: string
  start: number
  end: number
  length: number
}

export const sectionsOf = (nodes?: CourseSection[] | null): Section[] =>
  (nodes ?? []).map(({ name, start_time, end_time, time }) => ({
    name,
    start: Math.round(clockSeconds(start_time)),
    end: Math.round(clockSeconds(end_time)),
    length: Number(time),
  }))

/** The section that plays: one step on when the film has passed its end, and never back. */
export function trackSection(sections: Section[], index: number, position: number): number {
  const hasPassed = position > (sections[index]?.end ?? Infinity)
  return hasPassed && index < sections.length - 1 ? index + 1 : index
}

/** Up to a minute it is told in seconds alone. */
export function timeLeft({ end }: Section, position: number): { minutes?: number; seconds: number } {
  const seconds = Math.max(0, Math.round(end - position))
  return seconds > 60 ? { minutes: Math.floor(seconds / 60), seconds: seconds % 60 } : { seconds }
}

/** The px that each section takes of a bar, less one for the line at its end. */
export const sectionMarks = (sections: Section[], duration: number, width: number) =>
  duration > 0 ? sections.map(({ length }) => Math.round((length * width) / duration - 1)) : []

/** "02:05"; the minutes go on past 59. */
export const lengthText = ({ length }: Section) =>
  [Math.floor(length / 60), Math.floor(length % 60)].map((part) => String(part).padStart(2, '0')).join(':')
