import { memberRequest } from '@/ums'
import type { CourseCoach, CoursePractice, DiscountSingle, LessonStudy, UserCourse } from './records/courses'
import type { ConsumeCard, CreatedOrder, OrderExtra, OrderPayment } from './records/orders'
import type { PlayRendition } from './records/renditions'
import type {
  CreatedStudy,
  StashedStudy,
  StudyConfig,
  StudyReport,
  StudySession,
  UploadAnswer,
} from './records/studies'
import type { PaymentVerifyResult } from './records/videos'
import type { Amount, CmsMaterial, Id, PagedList, PageQuery } from './types'

const urls = {
  getList: 'shortvideo/course/list',
  getDetail: 'shortvideo/course/detail',
  createPractice: 'shortvideo/practice/member/create',
  deletePractice: 'shortvideo/practice/member/leave',
  createComment: 'shortvideo/comment/member/create',
  praiseComment: 'shortvideo/comment/member/praise',
  CommentList: 'shortvideo/comment/list',
  commentDetail: 'shortvideo/comment/detail',
  replysList: 'shortvideo/comment/replys',
  getCourseNodeVideo: 'shortvideo/course/video',
  getNote: 'shortvideo/course/note',
  material: 'mix/cms/index/material/detail',
  getShortInfo: 'shortvideo/member/member/signin-info',
  paymentVerify: 'mix/video/member/view/payment-verify',
  getLabel: 'shortvideo/course/label',
  getFollowCourse: 'shortvideo/follow-course/video',
  getOrderCreat: 'shortvideo/order/member/create',
  orderDetail: 'shortvideo/order/member/detail',
  getCardList: 'shortvideo/member/card/index',
  discountreceive: 'shortvideo/discount-single/receive',
  studyStash: 'shortvideo/study/member/stash',
  getStudyStart: 'shortvideo/study/member/create',
  studyUpload: 'shortvideo/study/member/upload',
  studySettle: 'shortvideo/study/member/settle',
  getStudyEnd: 'shortvideo/study/member/finish',
  noticeConfig: 'shortvideo/config/info',
}

/** System courses, their lessons and comments, and the study reports that every player sends. */
export const shortVideoApi = {
  urls,

  getList: (body: ShortVideoListRequest) =>
    memberRequest.read<PagedList<ShortVideoCourse>>(urls.getList, body),
  getDetail: (id: Id | undefined, discountSingleId?: Id) =>
    memberRequest.get<ShortVideoDetail>(urls.getDetail, {
      params: { id, discount_single_id: discountSingleId },
    }),
  createPractice: (courseId: Id) => memberRequest.post(urls.createPractice, { course_id: courseId }),
  deletePractice: (courseId: Id) => memberRequest.post(urls.deletePractice, { course_id: courseId }),

  createComment: (body: { content: string; source_id: Id; pid: Id; node_id?: Id }) =>
    memberRequest.post(urls.createComment, body),
  /** Praises, or takes the praise back. */
  praiseComment: (commentId: Id) => memberRequest.post(urls.praiseComment, { comment_id: commentId }),
  CommentList: (body: PageQuery & { source_id: Id; node_id?: Id; orderby?: string }) =>
    memberRequest.read<PagedList<ShortVideoComment>>(urls.CommentList, body),
  commentDetail: (id: Id) => memberRequest.get<ShortVideoComment>(urls.commentDetail, { params: { id } }),
  replysList: (body: PageQuery & { comment_id: Id }) =>
    memberRequest.read<PagedList<ShortVideoComment>>(urls.replysList, body),

  getCourseNodeVideo: (id: Id) => memberRequest.get<NodeVideo>(urls.getCourseNodeVideo, { params: { id } }),
  getNote: (id: Id) => memberRequest.read<LessonNote>(urls.getNote, { id }),
  getArticleDetail: (label: string) => memberRequest.get<CmsMaterial>(urls.material, { params: { label } }),
  /** Also signs the member in to the service of the system courses. */
  getShortInfo: () => memberRequest.get(urls.getShortInfo),
  paymentVerify: (videoId: Id) =>
    memberRequest.post<Pick<PaymentVerifyResult, 'playList'>>(urls.paymentVerify, { video_id: videoId }),
  getLabel: (body: object) => memberRequest.read(urls.getLabel, body),
  /** The qualities in which a video or audio can be played. */
  getFollowCourse: (body: { ali_video_id: Id }) =>
    memberRequest.read<PlayRendition[]>(urls.getFollowCourse, body),

  getOrderCreat: (body: CourseOrderRequest) => memberRequest.post<CreatedOrder>(urls.getOrderCreat, body),
  orderDetail: (id: Id) => memberRequest.get<CourseOrder>(urls.orderDetail, { params: { id } }),
  getCardList: (query: { biz_id: string; course_id: Id }) =>
    memberRequest.get<{ cards?: CourseConsumeCard[] }>(urls.getCardList, { params: query }),
  discountreceive: (body: object) => memberRequest.post(urls.discountreceive, body),

  studyStash: (body: { course_id: Id; course_node_id?: Id; study_key?: string }) =>
    memberRequest.read<StashedStudy>(urls.studyStash, body),
  getStudyStart: (body: StudySession & { platform: 'app' }) =>
    memberRequest.post<CreatedStudy>(urls.getStudyStart, body),
  studyUpload: (body: StudyReport & { study_key?: string }) =>
    memberRequest.post<UploadAnswer>(urls.studyUpload, body),
  studySettle: (body: object) => memberRequest.post(urls.studySettle, body),
  getStudyEnd: (body: StudySession & { time: number; state: 1 }) =>
    memberRequest.post(urls.getStudyEnd, body),
  noticeConfig: () => memberRequest.get<StudyConfig>(urls.noticeConfig),
}

export type ShortVideoListRequest = PageQuery & {
  sort?: ['play_count_sum', 'desc']
  keyword?: string
  /** A difficulty. */
  tag?: Id
  duration_type?: Id
}

/** A system course as lists have it. */
export interface ShortVideoCourse {
  id: number
  name: string
  cover_url?: string
  thumb_url?: string
  preview_cover_url?: string
  /** 0 free, 1 to be bought, 2 for VIP members. */
  pay_type: number
  difficulty?: string
  node_total: number
  tagNames?: string[]
  /** Seconds. */
  course_duration?: number
  create_time?: string
}

export interface ShortVideoDetail extends ShortVideoCourse {
  banner_urls?: string[]
  cover_url_full?: string
  introduce_url?: string[]
  coach?: CourseCoach[]
  nodes?: CourseNode[]
  cash_price: Amount
  /** The offer that was asked for with the course. */
  discount_single?: DiscountSingle | null
  apple_purchase_id?: string
  /** Set when a bought course ends; `expiration_date` says when. */
  effective_time?: Amount | null
  expiration_date?: string
  purchase_illustration?: string
  isCollect: boolean
  practice?: CoursePractice | null
  order?: { id: number } | null
  user_course?: UserCourse | null
}

/** A lesson of a system course. */
export interface CourseNode {
  id: number
  name: string
  cover_url?: string
  /** 1: open to everybody. */
  is_trial: number
  lock: boolean
  /** Its length in seconds, and in whole minutes. */
  stime: number
  time: number
  study: LessonStudy
}

export interface NodeVideo {
  id: number
  course_id: number
  /** The lesson's number in its course. */
  num: number
  name: string
  cover_url?: string
  /** HTML. */
  note?: string
  stime: number
  videos?: PlayRendition[]
}

export type LessonNote = Pick<NodeVideo, 'name' | 'cover_url' | 'note'>

/** A comment on a lesson or an audio, or a reply to one. */
export interface ShortVideoComment {
  id: number
  source_id: number
  /** The comment that it answers, or 0. */
  pid: number
  user_name: string
  avatar?: string
  /** "admin": the studio wrote it. */
  member_type?: string
  content: string
  create_time: string
  praise_count: number
  userPraise: boolean
  reply_count: number
  /** The first of its replies. */
  replys?: ShortVideoComment[]
}

export interface CourseOrder {
  id: number
  cash_price: Amount
  effective_time?: string | null
  purchase_time?: string | null
  /** 8 while the money is awaited, 10 once it is there. */
  payment: { status: number }
  course?: { name: string; cover_url?: string }
}

/** A welfare card with what it would pay of one course. */
export type CourseConsumeCard = ConsumeCard & {
  /** Percent of the price. */
  consume_ratio: Amount
  need_pay_amount: Amount
}

/** Buys a course, or claims one that is free for a while: then nothing but the first three is sent. */
export interface CourseOrderRequest {
  course_id: Id
  from: 'app'
  discount_single_id?: Id
  extra?: OrderExtra
  payment?: OrderPayment
  verify_code?: string
  /** The price for VIP members, and the factor that it came from. */
  discount_price?: number
  discount_ratio?: Amount
  partner_id?: Id
  member_coupon_id?: Id
}
