import type { Amount, Id } from '../types'
import type { FormField } from './activity-forms'
import type { ActivityWork, WorkOptions, WorkSet } from './activity-works'

export interface Activity {
  id: number
  title: string
  /** 1 at a place, 2 an online open class, 3 an online training camp. */
  type: number
  /** 11 sign-up open, 12 paused, 13 over. */
  status: number
  image_urls?: string[] | null
  description?: string | null
  /** HTML. */
  detail?: string | null
  start_time: string
  end_time: string
  signup_start_time: string
  signup_end_time: string
  participation_start_time?: string | null
  participation_end_time?: string | null
  /** Of a training camp: in lists its first and last class and their number, in the detail the classes. */
  batch_attend_class_start_time?: string | null
  batch_attend_class_end_time?: string | null
  batch_attend_class_count?: number | null
  batchAttendOptions?: Lesson[] | null
  /** None online. */
  address?: string | null
  contact_phone?: string | null
  contact_name?: string | null
  executor?: { name: string; thumb_url?: string | null } | null
  /** The fee for one person. */
  amount?: Amount | null
  /** Places, and registrations that one member may hold: 0, none and 99999 all mean no limit. */
  participation_limit?: number | null
  max_participation?: number | null
  participants?: number | null
  /** The member's own registrations; a visitor gets no list. */
  users?: { id: number }[] | null
  /** Pictures of those who take part. */
  activity_users?: (string | null)[] | null
  users_count?: number | null
  /** Added to the count for show. */
  virtual_users?: number | null
  /** Whether the invitation that the detail was asked with still holds. */
  privilege_code_available?: boolean | null
}

/** An activity in the member's own list, once for each registration. */
export interface JoinedActivity extends Activity {
  user_id: number
}

/** The steps of one registration, or those that await whoever signs up. */
export interface ActivityProcess {
  process?: FlowEntry[] | null
  current?: ActivityStage | null
  user_ended?: boolean | null
}

export interface FlowEntry {
  stage_id: number
  type: StageType
  /** 0 or none until the member has finished the step. */
  status?: number | null
  info?: ActivityStage | null
  actives?: ActivityStage[] | null
}

export type StageType =
  | 'register'
  | 'payment'
  | 'check_in'
  | 'attend_class'
  | 'batch_attend_class'
  | 'read_clock'
  | 'group'
  | 'upload_work'
  | 'review'
  | 'work-vote'
  | 'answer'
  | 'award-assessment'

/** One step as it stands for one member. Its type decides which of the further fields it carries. */
export interface ActivityStage {
  stage_id: number
  type: StageType
  title?: string | null
  /** Not 0 once the step is finished, or its results are out. */
  status?: number | null
  start_time?: string | null
  end_time?: string | null
  options?: StageOptions | null
  /** Set by the app on the sub-step of a group, whose requests must name it. */
  _isGroup?: boolean

  // Signing up and paying
  form?: FormField[] | null
  form_branch?: FormField | null
  expense_type?: Fee | null
  payment?: StagePayment | null

  // Signing in; a training camp has its classes in the place of the one setting.
  check_set?: CheckSet | BatchClass[] | null
  check_info?: CheckInfo | null
  course_info?: CourseInfo | null

  // Clocking in: days in a row, and the clock-ins by their day.
  count?: number | null
  list?: Record<string, unknown> | null
  clock_set?: { award_condition: number } | null

  /** The sub-steps of a group. */
  actives?: ActivityStage[] | null

  works?: ActivityWork[] | null
  work_options?: WorkOptions | null
  work_set?: WorkSet | null

  /** One for each round of the quiz that was played. */
  answers?: { round: number; score: Amount; result: number; num: number }[] | null
  answer_set?: AnswerSet | null

  prize?: Prize | null
}

export interface StageOptions {
  /** Up to so many hours before the activity a registration can be cancelled. */
  refund_time?: Amount | null
  refund_remark?: string | null
  show_result?: 'disable' | 'comment' | (string & {}) | null
  review_method?: 'score' | 'pass' | null
}

export interface Fee {
  title?: string | null
  amount?: Amount | null
}

/** On the step that signs up, what the flow will cost; on the step that pays, how the payment stands. */
export interface StagePayment {
  expense_type?: Fee | null
  options?: StageOptions | null
  /** 1 paid; 0 and 2 not. */
  status?: number | null
  completed_at?: string | null
}

export interface CheckSet {
  /** With any other the member shows a code of their own. */
  type?: 'click' | 'scan_code' | (string & {}) | null
  course_id?: number | null
  courseware_id?: Id | null
  /** What to know before the class, as HTML. */
  description?: string | null
}

export interface CheckInfo {
  check_time?: string | null
  class_room_id?: Id | null
  activity_id: number
  stage_id: number
  activity_user_id: number
}

export interface CourseInfo {
  course_name?: string | null
  coach_name?: string | null
  start_time?: string | null
  end_time?: string | null
  is_course_over?: boolean | null
}

/** A class of a training camp as everybody may see it. */
export interface Lesson {
  id: number
  title: string
  coach_name?: string | null
  start_time: string
  end_time: string
}

export interface BatchClass extends Lesson, CheckSet {
  is_check?: boolean | null
  class_room_id?: Id | null
  is_playback?: boolean | null
  /** Until when the recording can be watched. */
  playback_time?: string | null
  ali_video_id?: string | null
}

export interface AnswerSet {
  /** Rounds allowed. */
  answering_num?: number | null
  /** Seconds for a question; 0 or none is no limit. */
  answering_timeout?: Amount | null
}

export interface Prize {
  id?: number | null
  prize_title?: string | null
  /** The picture of the certificate. */
  file_path?: string | null
}

export interface SignupAnswer {
  key: string
  label?: string | null
  value?: string | number | string[] | { label?: string | null } | null
}

export interface ActivityUserDetail {
  stage?: { signup_info?: SignupAnswer[] | null } | null
}

export interface ActivityPayParams {
  appId: string
  partnerId: string
  prepayId: string
  packageValue: string
  nonceStr: string
  timeStamp: string
  sign: string
}

/** The registration's id and, when there is a fee, what to pay it with: beside the id or under `data`. */
export interface StepAnswer extends Partial<ActivityPayParams> {
  id?: number
  data?: ActivityPayParams | null
}

export interface ActivityOrder {
  id: number
  activity_id: number
  activity_user_id: number
  type: number
  activity_title: string
  image_url?: string | null
  amount: Amount
  /** 0 to be paid, 1 paid, 2 cancelled, 3 refunded. */
  status: number
  created_at: string
  completed_at?: string | null
  // Only in the detail
  participation_start_time?: string | null
  participation_end_time?: string | null
  batch_attend_class_count?: number | null
  expense_type?: Fee | null
  refund_allowed?: boolean | null
  refunds?: unknown[] | null
}

export interface CertificateGroup {
  name: string
  date?: string | null
  datas?: Certificate[] | null
}

export interface Certificate {
  id: number
  image: string
  /** 2 stands upright, two side by side. */
  file_type?: number | null
  templates_title?: string | null
}

/** A live class of an activity, as its coach sees it. */
export interface CoachActivityClass {
  /** The activity's: the classes of a camp share it. */
  id: number
  type: number
  title: string
  image_urls?: string[] | null
  coach_id: number
  coach_name?: string | null
  stage_id: number
  course_id: number
  course_title?: string | null
  course_index?: number | null
  course_count?: number | null
  course_label?: string[] | null
  start_time: string
  end_time: string
  /** When the coach signed in. */
  check_time?: string | null
  is_course_over?: boolean | null
  class_room_id?: Id | null
  courseware_id?: Id | null
  options?: { courseware_id?: Id | null } | null
  welcome?: string | null
}
