/*
 * Gives a coach's workbench its requests: profile, classes, private orders, working and rest
 * times, taught courses, payout accounts and fees. `getOrg` comes first, because the other methods
 * need an organisation id, which `inOrg` works into the path. That id is passed on every such call
 * and never remembered here, so switching organisations needs no reset, but a caller must not mix
 * a record of one organisation with the id of another. Several methods also want the `coach_id` in
 * the query or body, which the organisation id doesn't replace.
 */
import { memberRequest } from '@/ums'
import type { ClassModeSetting } from './records/coaching'
import type {
  AccountRequest,
  CatalogueCourse,
  Coach,
  CoachBankAccount,
  CoachClassToSign,
  CoachCoursePlan,
  CoachFeeEntry,
  CoachFeeStatistics,
  CoachOrg,
  CoachPrivateCourse,
  CoachPrivateOrder,
  CoachStatistics,
  CoachWithdrawal,
  CoachWithdrawalEntry,
  CoursePrices,
  IntroductionRequest,
  RestTimeRange,
  WorkingDay,
} from './records/workbench'
import { inOrg } from './scope'
import type { Id, PagedList, PageQuery } from './types'

/**
 * Unscoped paths, also reachable as `coachApi.urls`; whoever uses one directly has to apply
 * `inOrg` too. The keys keep their odd spellings, such as `singIn`, which the methods below share.
 */
const urls = {
  getOrg: 'hall/course/member/coach/orgs',
  getDetail: 'hall/course/member/coach/detail',
  updateInfo: 'hall/course/member/coach/update-info',
  statistics: 'hall/course/member/coach/statistics',
  getCourseList: 'hall/course/member/coach/course-plan',
  getCourseDetail: 'hall/course/member/coach/course-plan-detail',
  signList: 'hall/course/member/coach/to-sign-list',
  singIn: 'hall/course/member/coach/sign-in',
  singOut: 'hall/course/member/coach/sign-out',
  memberSingIn: 'hallcore/course/member/qrcode-sign-in',
  getOrderList: 'hall/course/member/coach/private-order-list',
  getOrderDetail: 'hall/course/member/coach/private-order-detail',
  orderCheck: 'hallcore/course/member/coach/private-order-check',
  orderCancel: 'hallcore/course/member/coach/private-order-cancel',
  workinghours: 'hall/course/member/coach/working-hours',
  getresttime: 'hall/course/member/coach/get-rest-time',
  setresttime: 'hall/course/member/coach/set-rest-time',
  clearresttime: 'hall/course/member/coach/clear-rest-time',
  courselist: 'hall/course/member/coach/private-course-list',
  selectlist: 'hall/course/index/get-list',
  addcourse: 'hall/course/member/coach/add-course',
  updateprice: 'hall/course/member/coach/update-course-price',
  deletecourse: 'hall/course/member/coach/delete-course',
  modesetting: 'hall/course/member/coach/get-class-mode-setting',
  savesetting: 'hall/course/member/coach/class-mode-setting',
  storeAddressStatus: 'hall/course/member/coach/store-address-status',
  getbank: 'hall/course/member/coach/get-bank-account',
  savebank: 'hall/course/member/coach/save-bank-account',
  coursefee: 'hall/course/member/coach/course-fee-statistics',
  detailfee: 'hall/course/member/coach/course-fee-detail',
  withdraw: 'hall/course/member/coach/account-withdraw',
  withdrawlog: 'hall/course/member/coach/withdraw-log',
}

/** The coach's workbench. All but the list of organisations belongs to one of them. */
export const coachApi = {
  urls,

  // The one call without `inOrg`, since it supplies the organisations from which the id for the
  // others is chosen.
  getOrg: () => memberRequest.get<CoachOrg[]>(urls.getOrg),
  getDetail: (orgId: Id) => memberRequest.get<Coach>(inOrg(urls.getDetail, orgId)),
  // Unlike `statistics`, sends no separate `coach_id` argument; the organisation is the only id
  // given beside the body.
  updateInfo: (body: IntroductionRequest, orgId: Id) =>
    memberRequest.post(inOrg(urls.updateInfo, orgId), body),
  statistics: (query: { coach_id: Id }, orgId: Id) =>
    memberRequest.get<CoachStatistics>(inOrg(urls.statistics, orgId), { params: query }),

  // Asks for one day and one page at a time. Only `page` is sent, not a full `PageQuery`, so the
  // page size isn't chosen here.
  getCourseList: (body: { date: string; coach_id: Id; page: number }, orgId: Id) =>
    memberRequest.read<PagedList<CoachCoursePlan>>(inOrg(urls.getCourseList, orgId), body),
  getCourseDetail: (query: { id: Id }, orgId: Id) =>
    memberRequest.get<CoachCoursePlan>(inOrg(urls.getCourseDetail, orgId), { params: query }),
  /** The classes that a studio's QR code lets the coach sign in for. */
  signList: (query: { qrcode_id: string }, orgId: Id) =>
    memberRequest.get<CoachClassToSign[]>(inOrg(urls.signList, orgId), { params: query }),
  // Signs in the coach for a class by its id, while `memberSingIn` signs in a member by the code
  // shown. The names differ little, but the bodies don't overlap.
  singIn: (body: { id: Id }, orgId: Id) => memberRequest.post(inOrg(urls.singIn, orgId), body),
  singOut: (body: { id: Id }, orgId: Id) => memberRequest.post(inOrg(urls.singOut, orgId), body),
  /** Signs in the member who showed the code, and answers the class it was for. */
  memberSingIn: (body: { qrcode_id: string }, orgId: Id) =>
    memberRequest.post(inOrg(urls.memberSingIn, orgId), body),
  // Posts to the same path as `memberSingIn`, so it performs a sign-in and is no mere lookup of
  // the code. It differs in taking the bare code id and in typing the answer, whose `id` leads to
  // the class. Call one of the two for a scan, not both.
  qrcodeId: (qrcodeId: string, orgId: Id) =>
    memberRequest.post<Pick<CoachCoursePlan, 'id'>>(inOrg(urls.memberSingIn, orgId), { qrcode_id: qrcodeId }),

  // Without `status` the request names no status at all.
  getOrderList: (query: PageQuery & { coach_id: Id; status?: Id }, orgId: Id) =>
    memberRequest.get<PagedList<CoachPrivateOrder>>(inOrg(urls.getOrderList, orgId), { params: query }),
  getOrderDetail: (query: { id: Id }, orgId: Id) =>
    memberRequest.get<CoachPrivateOrder>(inOrg(urls.getOrderDetail, orgId), { params: query }),
  /** Accepts a booking that waits for the coach. */
  orderCheck: (body: { id: Id }, orgId: Id) => memberRequest.post(inOrg(urls.orderCheck, orgId), body),
  // Takes a remark, which `orderCheck` doesn't; the type makes it required, though an empty string
  // would pass.
  orderCancel: (body: { id: Id; remark: string }, orgId: Id) =>
    memberRequest.post(inOrg(urls.orderCancel, orgId), body),

  /** The working days of a month, "YYYY-MM". */
  workinghours: (query: { date: string }, orgId: Id) =>
    memberRequest.get<Record<string, WorkingDay | null>>(inOrg(urls.workinghours, orgId), { params: query }),
  // Read the day's ranges here before changing them: `setresttime` replaces the whole day, so
  // adding one range to two existing ones means sending all three.
  getresttime: (query: { coach_id: Id; date: string }, orgId: Id) =>
    memberRequest.get<RestTimeRange[]>(inOrg(urls.getresttime, orgId), { params: query }),
  /** Replaces all rest times of the day. */
  setresttime: (body: { coach_id: Id; date: string; times: RestTimeRange[] }, orgId: Id) =>
    memberRequest.post(inOrg(urls.setresttime, orgId), body),
  // Needs only the date, whereas reading and setting rest times also name the coach.
  clearresttime: (body: { date: string }, orgId: Id) =>
    memberRequest.post(inOrg(urls.clearresttime, orgId), body),

  // Takes the organisation first and the query second, the reverse of its neighbours. The answer
  // is a plain array even when `page` is given, so it carries no total to page by.
  courselist: (orgId: Id, query: { coach_workbench?: 1; page?: number }) =>
    memberRequest.get<CoachPrivateCourse[]>(inOrg(urls.courselist, orgId), { params: query }),
  /** Courses of the catalogue that the coach doesn't teach yet. */
  selectlist: (query: { type: 2; key: 'private-course'; exclude_coach_id: Id }, orgId: Id) =>
    memberRequest.get<CatalogueCourse[]>(inOrg(urls.selectlist, orgId), { params: query }),
  // Shares the `CoursePrices` shape with `updateprice`, so a field added for one is accepted by
  // the other.
  addcourse: (body: CoursePrices, orgId: Id) => memberRequest.post(inOrg(urls.addcourse, orgId), body),
  updateprice: (body: CoursePrices & { coach_id?: Id }, orgId: Id) =>
    memberRequest.post(inOrg(urls.updateprice, orgId), body),
  // The course id travels in the query, because the second argument of `delete` here is the
  // request's options and not a body.
  deletecourse: (query: { course_id: Id }, orgId: Id) =>
    memberRequest.delete(inOrg(urls.deletecourse, orgId), { params: query }),
  // `setting` may be absent or null, so a form needs its own starting values before it can send a
  // full `ClassModeSetting` to `savesetting`.
  modesetting: (orgId: Id) =>
    memberRequest.get<{ setting?: ClassModeSetting | null }>(inOrg(urls.modesetting, orgId)),
  savesetting: (body: ClassModeSetting, orgId: Id) =>
    memberRequest.post(inOrg(urls.savesetting, orgId), body),
  /** 1 opens a store of the coach for bookings, -1 closes it. */
  storeAddressStatus: (body: { store_key: string; status: 1 | -1 }, orgId: Id) =>
    memberRequest.post(inOrg(urls.storeAddressStatus, orgId), body),

  // Answers an array, which may be empty, though `savebank` sends one account at a time.
  getbank: (orgId: Id) => memberRequest.get<CoachBankAccount[]>(inOrg(urls.getbank, orgId)),
  savebank: (body: AccountRequest, orgId: Id) => memberRequest.post(inOrg(urls.savebank, orgId), body),
  // Gives the statistics in one piece, without a date or paging; `detailfee` lists the single
  // entries behind a page and can be narrowed by date and type.
  coursefee: (orgId: Id) => memberRequest.get<CoachFeeStatistics>(inOrg(urls.coursefee, orgId)),
  /** Type 1 income, -1 expense. */
  detailfee: (query: PageQuery & { date?: string; type?: 1 | -1 }, orgId: Id) =>
    memberRequest.get<PagedList<CoachFeeEntry>>(inOrg(urls.detailfee, orgId), { params: query }),
  // Has no typed answer, so what became of a withdrawal is to be read from `withdrawlog`.
  withdraw: (body: CoachWithdrawal, orgId: Id) => memberRequest.post(inOrg(urls.withdraw, orgId), body),
  // The date is required here, while `detailfee` can leave it out.
  withdrawlog: (body: PageQuery & { date: string }, orgId: Id) =>
    memberRequest.read<PagedList<CoachWithdrawalEntry>>(inOrg(urls.withdrawlog, orgId), body),
}
