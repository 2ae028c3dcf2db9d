import { privateCourseApi, type PrivateCourseQuery } from '@/api/PrivateCourseApi'

/** A course with its coach; nothing when the answer has no course. */
export async function askCourseDetail(query: PrivateCourseQuery) {
  const detail = await privateCourseApi.courseDetail(query)
  return detail?.course_info ? detail : undefined
}
