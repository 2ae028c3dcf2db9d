import { pages, storage } from '@/shell'

interface Class {
  /** 1: held in the app. */
  classroom_type?: number
}
const modeOf = ({ classroom_type }: Class) => (classroom_type === 1 ? '2' : '1')

/** "1" for classes in a studio, "2" for online ones: the list that the member came from says it. */
export const courseMode = (plan: Class = {}) => storage.get<string>('course_mode') || modeOf(plan)

/**
 * Whoever followed a link to a class came from no list, and what was looked at another day says nothing about it:
 * then the class itself decides, for its own page and for those that follow.
 */
export function adoptMode(plan: Class) {
  const hasList = pages().some(({ route }) => route === 'pages/course/index')
  if (!hasList) storage.set('course_mode', modeOf(plan))
}
