/*
 * Wraps the server's endpoints for activities, sign-up, quizzes, submitted works and editorial
 * material in one object of functions. Each function picks its path from one of two tables, passes
 * its arguments as query or body to `memberRequest`, and returns that call's result without
 * touching it. Nothing is stored here, so a caller has to carry the activity, stage and
 * registration ids from one step to the next. Where no answer type is given, the shape of the
 * answer is left to the caller.
 */
import { memberRequest } from '@/ums'
import type {
  Activity,
  ActivityProcess,
  ActivityStage,
  ActivityUserDetail,
  StepAnswer,
} from './records/activities'
import type { ActivityQuestion, AnswerRecord, AnswerResult, AnswerScore } from './records/activity-quiz'
import type { ActivityWork, ShownWork, VoteDetail, WorkCategory } from './records/activity-works'
import type { Banner, CmsMaterial, Id, PagedList, PageQuery } from './types'

/**
 * Keys mostly match the functions below, but not everywhere: `call` also serves
 * `getQuestionCollection`, and `material` serves both `activityBanner` and `getNewMaterialDetail`.
 * The table is handed out with the API, so a renamed key can reach code outside.
 */
const urls = {
  getActivityList: 'event/activity/index',
  findActivityById: 'event/activity/detail',
  memberActivityList: 'event/member/activity/index',
  memberActivityDetail: 'event/member/activity/detail',
  getNotice: 'event/activity/notice',
  collect: 'event/member/activity-collect/create',
  cancelCollect: 'event/member/activity-collect/delete',
  getCollectList: 'event/member/activity-collect/list',
  getHistoryList: 'event/member/activity-visit/list',
  process: 'event/activity/process',
  getStageInfo: 'event/member/activity/stage',
  getRegisterInfo: 'event/member/activity-user/detail',
  register: 'event/member/activity/register',
  cancelRegistration: 'event/member/activity/unregister',
  handle: 'event/member/activity/handle',
  call: 'event/member/activity/call',
  checkRoom: 'event/member/activity-user/check-room',
  coachSign: 'event/member/activity-user/coach-check',
  batchCheckRoom: 'event/member/batch-attend-class/check-room',
  batchCoachSign: 'event/member/batch-attend-class/coach-check',
  answerList: 'event/member/activity-answer/record',
  answerScore: 'event/member/activity-answer/score',
  answerDetail: 'event/member/activity-answer/detail',
  answerApply: 'event/member/activity-answer/apply',
  material: 'mix/cms/index/material/detail',
  getDynamic: 'cms/material/index',
  getDynamicByMember: 'cms/member/material/index',
  getMaterialDetail: 'cms/material/detail',
  getMaterialFlag: 'cms/material/flag-detail',
}

/** Works that members hand in, and the votes on them. */
const workUrls = {
  getActivityWorks: 'event/activity/works',
  getVoteWorks: 'event/activity/work-vote',
  memberWorks: 'event/member/activity/works',
  getWorkShow: 'event/activity/work-show',
  getWorkCategory: 'event/activity/work-category',
  getWorkById: 'event/activity/work-detail',
  getVoteDetail: 'event/member/activity/vote-detail',
}

/** Activities and the steps that lead through them. A `user_id` here is the member's registration, not the member. */
export const activityApi = {
  urls,
  workUrls,

  /** The answer may also be the plain list. */
  getActivityList: (query: PageQuery & { tag?: 'comp' | 'activity'; type?: Id }) =>
    memberRequest.get<PagedList<Activity> | Activity[]>(urls.getActivityList, { params: query }),
  // An empty privilege code becomes undefined, so that it isn't passed on as if it were a code.
  findActivityById: (activityId: Id, privilegeCode?: string) =>
    memberRequest.get<Activity>(urls.findActivityById, {
      params: { activity_id: activityId, privilege_code: privilegeCode || undefined },
    }),
  memberActivityList: () => memberRequest.get(urls.memberActivityList),
  // Has a path of its own under `event/member`, apart from the one `findActivityById` reads.
  memberActivityDetail: (activityId: Id) =>
    memberRequest.get(urls.memberActivityDetail, { params: { activity_id: activityId } }),
  getNotice: (activityId: Id) => memberRequest.get(urls.getNotice, { params: { activity_id: activityId } }),
  // Takes the activity's id, as does `cancelCollect`; neither needs the id of a collection entry.
  collect: (activityId: Id) => memberRequest.post(urls.collect, { activity_id: activityId }),
  cancelCollect: (activityId: Id) => memberRequest.post(urls.cancelCollect, { activity_id: activityId }),
  // Any object is accepted here and in the history below, so the compiler won't catch a misspelt
  // filter.
  getCollectList: (query: object) => memberRequest.get(urls.getCollectList, { params: query }),
  getHistoryList: (query: object) => memberRequest.get(urls.getHistoryList, { params: query }),

  // Works without a registration too: an empty or zero `userId` becomes undefined, and the
  // activity alone is asked for.
  process: (activityId: Id, userId?: Id) =>
    memberRequest.get<ActivityProcess>(urls.process, {
      params: { activity_id: activityId, user_id: userId || undefined },
    }),
  // The type demands just the activity; stage and registration narrow the question where they are
  // known.
  getStageInfo: (query: ActivityStep) =>
    memberRequest.get<ActivityStage>(urls.getStageInfo, { params: query }),
  /** With `ignoreError` a failure is left to the caller. */
  getRegisterInfo: (query: Partial<ActivityStep> & { ignoreError?: boolean }) =>
    memberRequest.get<ActivityUserDetail>(urls.getRegisterInfo, {
      params: query,
      disableAutoError: query.ignoreError ?? false,
    }),
  /** Carries the values of the sign-up form. */
  register: (body: { activity_id: Id; [field: string]: unknown }) =>
    memberRequest.post<StepAnswer>(urls.register, body),
  // The type lets the registration be left out, so a caller that has its id should check that it
  // is passed on.
  cancelRegistration: (body: ActivityStep) => memberRequest.post(urls.cancelRegistration, body),
  /** What a member does in a step: pay, sign in, hand in a work, answer. */
  handle: (body: { activity_id: Id; [field: string]: unknown }) =>
    memberRequest.post<StepAnswer>(urls.handle, body),
  // One path for several requests, told apart by `action`, a plain string that the compiler
  // doesn't check.
  call: (body: ActivityStep & { action: string }) => memberRequest.post(urls.call, body),
  // Same path as `call`, but sent through `read` and with the action fixed to one literal, which
  // is what allows the answer to be typed as a list of questions.
  getQuestionCollection: (body: ActivityStep & { action: 'getQuestions' }) =>
    memberRequest.read<ActivityQuestion[]>(urls.call, body),

  // The room in the answer may be missing or null, so test it before use. The registration goes by
  // `activity_user_id` here, not `user_id`.
  checkRoom: (body: { activity_id: Id; stage_id: Id; activity_user_id: Id }) =>
    memberRequest.post<{ class_room_id?: Id | null }>(urls.checkRoom, body),
  // Names the coach and the course but no registration, unlike the room check.
  coachSign: (body: { activity_id: Id; stage_id: Id; coach_id: Id; course_id: Id }) =>
    memberRequest.post(urls.coachSign, body),
  // The batch forms have paths of their own and take any object, so their fields go unchecked.
  batchCheckRoom: (body: object) => memberRequest.post(urls.batchCheckRoom, body),
  batchCoachSign: (body: object) => memberRequest.post(urls.batchCoachSign, body),

  answerList: (query: { activity_id: Id; user_id: Id }) =>
    memberRequest.get<AnswerRecord>(urls.answerList, { params: query }),
  // Scores belong to one round; the stage may be left out here, whereas the details below require
  // it.
  answerScore: (query: { activity_id: Id; round: Id; user_id: Id; stage_id?: Id }) =>
    memberRequest.get<AnswerScore>(urls.answerScore, { params: query }),
  // Asks by stage, round and registration; the activity itself isn't part of the query.
  answerDetail: (query: { stage_id: Id; round: Id; user_id: Id }) =>
    memberRequest.get<AnswerResult[]>(urls.answerDetail, { params: query }),
  /** Asks for the correction of a question. */
  answerApply: (body: {
    solution: string
    apply_reason: string
    question_id: Id
    activity_id: Id
    activity_user_id: Id
  }) => memberRequest.post(urls.answerApply, body),

  getActivityWorks: (activityId: Id) =>
    memberRequest.get(workUrls.getActivityWorks, { params: { activity_id: activityId } }),
  getVoteWorks: (query: object) => memberRequest.get(workUrls.getVoteWorks, { params: query }),
  memberWorks: (query: object) => memberRequest.get(workUrls.memberWorks, { params: query }),
  // Answers one page at a time, with the category as an optional filter.
  getWorkShow: (query: PageQuery & { activity_id: Id; category_id?: Id }) =>
    memberRequest.get<PagedList<ShownWork>>(workUrls.getWorkShow, { params: query }),
  getWorkCategory: (query: { activity_id: Id }) =>
    memberRequest.get<WorkCategory[]>(workUrls.getWorkCategory, { params: query }),
  // Needs the activity beside the work's own id, which is called `id` here and `work_id` in the
  // vote details.
  getWorkById: (query: { id: Id; activity_id: Id }) =>
    memberRequest.get<ActivityWork>(workUrls.getWorkById, { params: query }),
  getVoteDetail: (query: { work_id: Id; activity_id: Id; stage_id?: Id }) =>
    memberRequest.get<VoteDetail>(workUrls.getVoteDetail, { params: query }),
  // Posts to the path that `getWorkById` reads with a get, so changing that entry of the table
  // moves both.
  removeWork: (workId: Id) => memberRequest.post(workUrls.getWorkById, { work_id: workId }),

  // Reads the general material endpoint with a fixed label. The banner list may be undefined, so
  // callers need a fallback.
  activityBanner: () =>
    memberRequest.get<CmsMaterial<Banner[] | undefined>>(urls.material, {
      params: { label: 'activity_banner' },
    }),
  // Not interchangeable with `getMaterialDetail`: this one goes to the `mix/cms` path, that one to
  // `cms/material/detail`.
  getNewMaterialDetail: (query: object) => memberRequest.get(urls.material, { params: query }),
  getDynamic: (query: object) => memberRequest.get(urls.getDynamic, { params: query }),
  // The member path of the same index that `getDynamic` reads from the public side.
  getDynamicByMember: (query: object) => memberRequest.get(urls.getDynamicByMember, { params: query }),
  getMaterialDetail: (query: object) => memberRequest.get(urls.getMaterialDetail, { params: query }),
  getMaterialFlag: (query: object) => memberRequest.get(urls.getMaterialFlag, { params: query }),
}

/**
 * Names a place in an activity as exactly as the caller knows it, from the activity alone down to
 * one stage of one registration.
 */
export type ActivityStep = { activity_id: Id; stage_id?: Id; user_id?: Id }
