import { pages, storage } from '@/shell'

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
 * Whoever followed a link to a class came from no list, and what was looked at another day says nothing about it:
 * then the class itself decides, for its own page and for those that follow.
 */
export function adoptMode(plan: Class) {
  const hasList = pages().some(({ route }) => route === 'pages/course/index')
  if (!hasList) storage.set('course_mode', modeOf(plan))
}
