/*
 * Turns each call into one GET through `memberRequest` and returns its promise, keeping no state.
 * The ids chain the calls: grades need the id of a school, classes the ids of a school and a
 * grade.
 */
import { memberRequest } from '@/ums'
import type { SchoolUnit } from './records/activity-forms'
import type { Id, PagedList } from './types'

const urls = {
  getSchoolList: 'sub/school/list',
  getGradeList: 'sub/grade/list',
  getClassList: 'sub/class/list',
}

/** Schools, grades and classes for the sign-up forms of activities. */
export const schoolApi = {
  urls,

  /** Filters that are not set stay away. */
  getSchoolList: (query: { page?: number; [filter: string]: unknown }) =>
    memberRequest.get<PagedList<SchoolUnit>>(urls.getSchoolList, {
      params: Object.fromEntries(Object.entries(query).filter(([, value]) => value)),
    }),
  getGradeList: (schoolId: Id) =>
    memberRequest.get<SchoolUnit[]>(urls.getGradeList, { params: { school_id: schoolId } }),
  // An empty `prefix` becomes undefined and drops out of the query: `getClassList(1, 2)` asks for
  // `school_id=1&grade_id=2`.
  getClassList: (schoolId: Id, gradeId: Id, prefix?: string) =>
    memberRequest.get<SchoolUnit[]>(urls.getClassList, {
      params: { school_id: schoolId, grade_id: gradeId, prefix: prefix || undefined },
    }),
}
