import { memberRequest } from '@/ums'
import type { StudySession } from './ShortVideoApi'
import type { Id, PageQuery } from './types'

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
  practiceList: (body: PageQuery & { type: 0 | 1 }) => memberRequest.post(urls.practiceList, body),
  getStatistics: () => memberRequest.get(urls.getStatistics),
  getOrderList: (body: PageQuery) => memberRequest.post(urls.getOrderList, body),
  leave: (body: { course_id: Id }) => memberRequest.post(urls.leave, body),
  delete: (body: { id: Id }) => memberRequest.post(urls.delete, body),
  getStudyLeave: (body: StudyLeave) => memberRequest.post(urls.getStudyLeave, body),
}

export interface StudyLeave extends StudySession {
  /** Seconds practised, and the place in the content. */
  time: number
  schedule_time: number
  /** The member doesn't want to go on with it later. */
  is_settle?: true
  /** Asks whether the next lesson opens now. */
  is_messge?: true
}
