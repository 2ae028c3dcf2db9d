import { memberRequest } from '@/ums'
import type { CourseCoach, CoursePractice, DiscountSingle, UserCourse } from './records/courses'
import type { LabelGroup } from './records/labels'
import type { Id, PagedList, PageQuery } from './types'

const urls = {
  getDetail: 'shortvideo/follow-course/get-detail',
  getkeepUPCourse: 'shortvideo/follow-course/list',
  collect: 'shortvideo/course-collect/member/create',
  cancelCollect: 'shortvideo/course-collect/member/delete',
  getCollectList: 'shortvideo/course-collect/member/list',
  getLabel: 'shortvideo/label-group/key',
  getSerialCourseList: 'shortvideo/serial-course/list',
  getSerialCourseDetail: 'shortvideo/serial-course/detail',
}

/** Follow-along courses, their series, and the member's collection of all kinds of course. */
export const followCourseApi = {
  urls,

  getDetail: (id: Id | undefined, discountSingleId?: Id) =>
    memberRequest.get<FollowDetail>(urls.getDetail, { params: { id, discount_single_id: discountSingleId } }),
  getkeepUPCourse: (
    query: PageQuery & { course_type?: 1; tag?: Id; pay_type?: number; start_time?: string },
  ) => memberRequest.get<PagedList<FollowCourse>>(urls.getkeepUPCourse, { params: query }),
  collect: (body: CollectedCourse) => memberRequest.post(urls.collect, body),
  cancelCollect: (body: CollectedCourse) => memberRequest.post(urls.cancelCollect, body),
  getCollectList: (query: PageQuery & { course_type: CollectKind }) =>
    memberRequest.get<PagedList<CollectedItem>>(urls.getCollectList, { params: query }),
  getLabel: (query: { key: 'difficulty' }) => memberRequest.get<LabelGroup>(urls.getLabel, { params: query }),
  getSerialCourseList: (query: PageQuery & { course_type: 2 }) =>
    memberRequest.get<PagedList<FollowSeries>>(urls.getSerialCourseList, { params: query }),
  getSerialCourseDetail: (id: Id) =>
    memberRequest.get<SeriesDetail>(urls.getSerialCourseDetail, { params: { id } }),
}

/** 0 system course, 1 follow-along course, 2 series, 3 meditation audio, 4 album. */
export type CollectKind = 0 | 1 | 2 | 3 | 4

export type CollectedCourse = { course_id: Id; course_type: CollectKind }

export interface FollowCourse {
  id: number
  /** On entries that point at a course: the course itself. */
  course_id?: number
  course_type?: number
  name: string
  preview_cover_url?: string
  thumb_url?: string
  /** 0 free, 2 for VIP members. */
  pay_type: number
  difficulty?: string
  /** Seconds. */
  course_duration: number
  tagNames?: string[]
  create_time?: string
  play_count_text?: string
  /** Pictures of members who practised it, when asked for. */
  avatars?: string[]
}

export interface FollowDetail extends FollowCourse {
  /** False or missing: taken off the shelf. */
  enable?: boolean
  coach?: CourseCoach[]
  /** The series that it belongs to. */
  column?: { id: number; name: string }[]
  /** `content` is HTML with typed line ends. */
  introduces?: { id: number; title: string; content?: string }[]
  nodes?: CourseSection[]
  ali_video_id: string
  /** "20_9", or any other text for 16 : 9. */
  video_ratio?: string
  isCollect: boolean
  user_course?: UserCourse | null
  /** The free claim that was asked for with the course. */
  discount_single?: DiscountSingle | null
  practice?: CoursePractice | null
}

/** A stretch of a follow-along film. */
export interface CourseSection {
  name: string
  cover_url?: string
  /** Places in the film, such as "00:01:02.600". */
  start_time: string
  end_time: string
  /** Its length in seconds. */
  time: number
}

export interface FollowSeries {
  id: number
  name: string
  introduction_url?: string
  course_count: number
  vip?: boolean
  /** 0 or missing: open to everyone. */
  pay_type?: number
}

export interface SeriesDetail extends FollowSeries {
  content?: string
  course?: FollowCourse[]
  isCollect: boolean
}

/** A collected course, series, audio or album: the fields of its own record, and what it is. */
export interface CollectedItem
  extends Partial<FollowCourse>, Partial<Omit<FollowSeries, keyof FollowCourse>> {
  id: number
  course_id: number
  course_type: CollectKind
  name: string
  cover_url?: string
  node_total?: number
  /** An album's picture and number of audios. */
  image?: string
  count?: number
}
