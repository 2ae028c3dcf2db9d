import { storage } from '@/shell'

/**
 * "1" for classes in a studio, "2" for online ones: the list that the member came from says it. Whoever followed a
 * link to a class came from no list, so the class itself decides.
 */
export const courseMode = ({ classroom_type }: { classroom_type?: number } = {}) =>
  storage.get<string>('course_mode') || (classroom_type === 1 ? '2' : '1')
