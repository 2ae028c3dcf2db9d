import { memberRequest } from '@/ums'
import type { FollowCourse } from './FollowCourseApi'
import type { CoursePractice } from './records/courses'
import type { LeaveAnswer, StudyLeave } from './records/studies'
import type { ShortVideoCourse } from './ShortVideoApi'
import type { Id, PagedList, PageQuery } from './types'

const urls = {
  practiceList: 'shortvideo/practice/member/list',
  getStatistics: 'shortvideo/member/member/detail',
  getOrderList: 'shortvideo/order/member/list',
  leave: 'shortvideo/practice/member/leave',
  delete: 'shortvideo/practice/member/delete',
  getStudyLeave: 'shortvideo/study/member/leave',
}

/** What the member practises and has bought of the system and follow-along courses. */
export const shortVideoMemberApi = {
  urls,

  /** Type 0 system courses, 1 follow-along courses. */
  practiceList: (body: PageQuery & { type: 0 | 1 }) =>
    memberRequest.read<PagedList<ListedPractice>>(urls.practiceList, body),
  getStatistics: () => memberRequest.get(urls.getStatistics),
  getOrderList: (body: PageQuery) => memberRequest.read<PagedList<BoughtCourse>>(urls.getOrderList, body),
  leave: (body: { course_id: Id }) => memberRequest.post(urls.leave, body),
  delete: (body: { id: Id }) => memberRequest.post(urls.delete, body),
  getStudyLeave: (body: StudyLeave) => memberRequest.post<LeaveAnswer>(urls.getStudyLeave, body),
}

export interface ListedPractice extends CoursePractice {
  /** Of a system course its picture and its length in words; of a follow-along course the card. */
  course?: FollowCourse & { cover_url?: string; duration?: string }
}

export type BoughtCourse = Pick<
  ShortVideoCourse,
  'id' | 'name' | 'cover_url' | 'difficulty' | 'node_total'
> & {
  /** How long it lasts, in words. */
  effective_time?: string
}
