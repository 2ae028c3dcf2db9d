import { watch } from 'vue'
import { onReshow, pages, storage } from '@/shell'

/** "1" the classes of a studio that the member chooses, "2" the small classes held online. */
export type CourseMode = '1' | '2'

interface Class {
  /** 1: held in the app. */
  classroom_type?: number
}
const modeOf = ({ classroom_type }: Class): CourseMode => (classroom_type === 1 ? '2' : '1')

/** Empty: the member came from no list. */
export const listMode = () => storage.get<CourseMode | ''>('course_mode') ?? ''

/** The list that the member came from says it. */
export const courseMode = (plan: Class = {}, list = listMode()) => list || modeOf(plan)

/**
 * Tells the pages that follow a class's own. Whoever followed a link to it came from no list, and what was looked at
 * before says nothing about it: then the class itself decides.
 */
export function useClassMode(plan: () => Class | undefined) {
  const list = pages().at(-2)?.route === 'pages/course/index' ? listMode() : ''
  const tell = () => plan() && storage.set('course_mode', courseMode(plan(), list))
  watch(plan, tell)
  // A class that a link opened above has told its own.
  onReshow(tell)
}
