/*
 * Lists, under each page's route, what has to be true before the page can be opened: who comes,
 * with which query, and what is stored already. Fixed values stand there as they are. Values that
 * depend on the studio are functions, which send their requests only when they are called with an
 * `Asker`, so loading the module asks for nothing. The helpers above the table find or make
 * classes, cards, bookings and orders, and hand back the few fields that a page needs. The
 * remaining fields tell a caller what to expect of the page, such as a missing arrow or a blank
 * screen.
 */
import type { DemoName } from '../server/account/data/members.ts'
import type { CourseCardDetail } from '../src/api/records/course-cards.ts'
import type { TradeInfo } from '../src/api/records/orders.ts'
import { demoRoomIds, type DemoRoom } from '../server/live/data/demo-rooms.ts'
import type { DemoEntry } from '../server/live/demo-rooms.ts'
import { application } from './application.ts'
import { classWith, inDays } from './journeys/past-the-app.ts'

/** The local studio, asked as the member who is about to open the page. Answers come without their envelope. */
export interface Asker {
  /**
   * Needed where a query carries a whole address, as for the film of the chat's video page:
   * `${origin}/api/oss/film/breathing.mp4`. The table itself thus never fixes where the studio
   * runs.
   */
  origin: string
  /**
   * `Answer` is a promise to the compiler and isn't checked when the code runs. A wrong type
   * argument shows itself only where a field turns out to be missing.
   */
  get<Answer = Row>(path: string, query?: Values): Promise<Answer>
  /**
   * Some lists below are asked for by POST as well, those of cards and coupons among them. Whether
   * a path takes `get`, `first` or `post` depends on the path, not on whether it changes anything.
   */
  post<Answer = Row>(path: string, body?: object): Promise<Answer>
  /** The first row of a list that is asked for with GET. */
  first<Answer = Row>(path: string, query?: Values): Promise<Answer>
}

/**
 * What an answer is taken for if the caller names no type. `id` can be used at once. Any other
 * field is `unknown` and must be converted, compared or passed on as it is.
 */
type Row = { id: number } & Record<string, unknown>
/**
 * Flat values only. A page that expects a whole record in its query gets it as text, as the page
 * of a coupon for sale does with `JSON.stringify`.
 */
type Values = Record<string, string | number | boolean>
/** What depends on the day, or on an order, is asked for or made first. */
type Prepared<T> = T | ((studio: Asker) => T | Promise<T>)

/** How a member comes to a page. */
export interface Visit {
  /** `plain` unless said otherwise. */
  as?: DemoName | 'visitor'
  os?: 'ios'
  /**
   * Whoever reads this has to tell a function from a record, call it with the asker and await the
   * outcome. `{ id: 1 }` can be used directly, while `openClass` returns its values at once and
   * `booking` returns a promise of them.
   */
  query?: Prepared<Values>
  /** What the page before would have stored. */
  stored?: Prepared<Record<string, unknown>>
  /** The page draws no arrow: its own buttons, or the phone's, lead away. */
  noArrow?: true
  /** The page keeps its outline while it asks again and again. */
  waits?: true
  /** With nothing to show, the page says nothing either. */
  mayBeBlank?: true
  /** The page only passes the member on, to this route. */
  leadsTo?: string
  /** Buttons that open a sheet. `npm run axe` looks at these too, and so at one of each kind. */
  sheets?: string[]
}

/** An order that has been made and paid. */
async function paid(studio: Asker, path: string, order: object) {
  // `trade_info` may be missing from the answer. Then there is nothing to hand to the demo's
  // payment, and the id goes back without it.
  const { id, trade_info } = await studio.post<Row & { trade_info?: TradeInfo }>(path, order)
  // The payment data is passed on as it came. The `await` keeps the order of things: a result page
  // must not open with the id before the payment has been answered.
  if (trade_info) await studio.post('demo/pay', trade_info.app_order_data)
  // Just the number, because the result pages call it differently: `orderid` for cards, `order_id`
  // for VIP.
  return id
}

/**
 * A function, so the class is sought when the page is about to be opened and not when the module
 * loads. The condition asks for more than two: 3 passes, 2 doesn't.
 */
const openClass = () => ({ id: classWith((free) => free > 2), hall_id: 1 })

/**
 * Fits as a `query` by itself, since the only argument it then gets is the asker and the filter
 * stays empty. Rows that need a booking in a certain state wrap it and pass a `status`.
 */
async function booking(studio: Asker, filter: Values = {}) {
  // The filter is spread after `mode`, so a `mode` of its own would replace the 1. `{ status: 40
  // }` gives `{ mode: 1, status: 40 }`.
  const { id, hall_id } = await studio.first('hall/member/member/course-plan-orders/new-list', {
    mode: 1,
    ...filter,
  })
  // Two fields of the row are enough for the address. `hall_id` is `unknown` in a `Row`, and
  // `Number` makes it a value that a query may hold.
  return { id, hall_id: Number(hall_id) }
}

/**
 * The beginning of two paths. What follows is joined to it without a slash: `-installments/renew`
 * and `-purchase/create`.
 */
const cardOrders = 'hallcore/member/member/member-course-card'
/**
 * Its result serves twice: as the query of the card's page, and as the parameters with which two
 * other rows ask for the card's details.
 */
async function cardInInstalments(studio: Asker) {
  const cards = await studio.post<Row[]>('hall/member/member/course-card/list', { is_available: true })
  // The card is found by its exact name. If the member has none of that name, `find` gives
  // `undefined` and reading `id` throws, so three visits fail together. Whoever renames the card
  // in the studio's data has to rename it here.
  return { id: cards.find(({ name }) => name === '团课四十八次卡')!.id, org_id: 1 }
}
/**
 * Returns a whole visit, not only a query. Rows can take it as it is, or spread it and add a
 * member or sheets. The user is an ordinary one unless `asManager` is given.
 */
const liveClass = (room: DemoRoom, asManager = false): Visit => ({
  query: { room_id: demoRoomIds[room], courseware_id: 1 },
  async stored(studio) {
    // The same `room` chooses the id in the query and the entry that is asked for here, so the two
    // agree. For `small` the body is `{ room: 'small', asManager: false }`. Of the entry,
    // `courseInfo` alone is stored.
    const { courseInfo } = await studio.post<DemoEntry>('demo/live-class', { room, asManager })
    return { courseInfo }
  },
})
/** A mentor who has been to the partner home. */
const asMentor = {
  as: 'mentor',
  stored: { partner_type: 'advisory', partner_allow_child: 'teacher', partner_status: 1 },
} satisfies Visit
/**
 * A month that is over whatever the day is. In 2031 this is `2030-12`. It is worked out once, when
 * the module loads.
 */
const lastDecember = `${new Date().getFullYear() - 1}-12`

/**
 * Spread into queries and into the body of an order. A row that needs another hall names it after
 * the spread, as the reserve page does with `hall_id: 4`, because the later value wins.
 */
const privateCourse = { course_id: 1, coach_id: 1, hall_id: 1 }

/**
 * Makes a new order at each call, for the same coach and hall, five days ahead at ten. Two result
 * pages use it, so opening both against one studio asks for that hour twice.
 */
async function privateOrder(studio: Asker) {
  const order = {
    ...privateCourse,
    date: inDays(5),
    start_time: '10:00',
    payment: { channel: 20 },
    remark: '膝盖有旧伤',
  }
  // The parentheses matter: `id` is read from the answer, and without them it would be read from
  // the promise. No call to `demo/pay` follows here, unlike in `paid`.
  return (await studio.post('hallcore/course/member/course-plan-order/create', order)).id
}

/** The two private classes of the demo's coach that begin soon. */
const privateClassIds = { atHome: 800012, online: 800013 }
/**
 * Used as it is or spread into a row. The spread is shallow: a row that brought a `stored` of its
 * own would replace this one whole and lose `coach_org_id`, unless it repeated it.
 */
const atWork: Visit = { as: 'coach', stored: { coach_org_id: 1 } }

/**
 * Goes into a row as its `query` and is asked as the coach, since that row spreads `atWork`. The
 * `org_id` matches the `coach_org_id` stored there.
 */
async function waitingOrder(studio: Asker) {
  const { id } = await studio.first('hall/course/member/coach/private-order-list', { org_id: 1, status: 2 })
  return { id }
}

/** One row for each page. `pages.spec.ts` opens them all, `npm run shot` any of them. */
export const visits: Record<string, Visit> = {
  // Home, start-up and web pages
  'pages/index/index': {},
  'pages/upgrade/newyear-popup': {},
  'pages/upgrade/upgrade-popup': {
    query: { local_storage_key: '__package_info__' },
    stored: {
      __package_info__: {
        url: '/api/publish/yoga/lumora.apk',
        version: '1.4.0.126',
        versionName: '1.4.0',
        title: '发现新版本',
        contents: '· 约课更快',
      },
    },
  },
  'pages/webview/index': { query: ({ origin }) => ({ url: `${origin}/api/h5/card-promotion` }) },

  // Account
  'pages/mine/index': { sheets: ['积分'] },
  'pages/users/login/index': { as: 'visitor', sheets: ['微信登录'] },
  'pages/users/login/accountLogin': { as: 'visitor' },
  'pages/users/register/index': { as: 'visitor' },
  'pages/users/password/index': { as: 'visitor' },
  'pages/users/wechat_bind_phone/index': { as: 'visitor', query: { social_auth_code: 'demo' } },
  'pages/users/register_info/index': { as: 'fresh', noArrow: true },
  'pages/users/changePaw/index': {},
  'pages/users/codePaw/index': { as: 'fresh' },
  'pages/users/im/index': {},
  'pages/users/info_update/index': {},
  'pages/users/popup/index': {},
  'pages/users/test-select/index': {},
  'pages/users/user_bind/index': { query: { phone: '13800000001' } },
  'pages/users/user_img/index': { query: { phone: '13800000001' } },
  'pages/users/user_info/index': { sheets: ['生日', '性别'] },
  'pages/users/user_letter/index': {},
  'pages/users/user_logout/index': {},
  'pages/users/user_privacy/index': { query: { type: 'member_bundle_purchase' }, mayBeBlank: true },
  'pages/users/user_setting/index': {},
  'pages/users/user_wechat/index': { query: { code: 'demo', name: '小满' } },

  // Studio classes
  'pages/course/index': { query: { mode: 1 } },
  'pages/course/group/index': {},
  'pages/course/detail/index': { query: openClass },
  'pages/course/detail/comment': { query: { id: 1 }, mayBeBlank: true },
  'pages/course/viewDetail': { query: { label: 'online_class_introduce' }, mayBeBlank: true },
  'pages/course/pay/index': { query: openClass },
  'pages/course/coupons/index': { query: { hall_id: 1, lim_type: 1 }, stored: { course_price: 88 } },
  'pages/course/remark/index': {},
  'pages/course/create/index': { query: (studio) => booking(studio, { status: 20 }), waits: true },
  'pages/course/queue/index': { noArrow: true },
  'pages/order/list/index': {},
  'pages/order/detail/index': { query: booking, sheets: ['取消预约'] },
  'pages/order/appraise/index': {
    // Needs a booking in another state than the page after paying does, 40 in place of 20.
    async query(studio) {
      const { id, hall_id } = await booking(studio, { status: 40 })
      // This page spells its parameters in its own way, so the fields of the booking are renamed:
      // `id` becomes `orderId` and `hall_id` becomes `hallId`.
      return { orderId: id, hallId: hall_id, type: 'submit' }
    },
  },
  'pages/users/scan_code/index': {},
  'pages/users/sign/index': { query: { id: 1001 } },
  'pages/users/sign_result/index': { noArrow: true },

  // Cards, coupons, VIP and gift packs
  'pages/users/buyCard/index': {},
  'pages/buyCard/list/index': { query: { isTabs: true, mode: 1 } },
  'pages/buyCard/detail/index': { query: { id: 102, hall_id: 1 }, stored: { course_mode: '1' } },
  'pages/buyCard/detail/installment': { query: { spec_id: 103, hall_id: 1 } },
  'pages/buyCard/detail/private': { query: { id: 1 } },
  'pages/users/course_card/list/index': {},
  'pages/users/course_card/close_card/index': {},
  'pages/users/course_card/detail/index': { query: cardInInstalments },
  'pages/users/course_card/detail/paydetail': {
    // The page reads a whole card from storage, not an id from its address, so the details are
    // asked for first. The inner `await` finds the card, the outer one its details.
    async stored(studio) {
      const card = await studio.get('hall/member/member/course-card/detail', await cardInInstalments(studio))
      // `cardInfo` stands after the spread, so it takes the place of any field of that name in the
      // answer.
      return { installDetail: { ...card, cardInfo: { course_card_spec_id: 203, hall_id: 2, org_id: 1 } } }
    },
  },
  'pages/users/course_card/detail/result': {
    // Goes through a chain in which each step needs the one before: the card by its name, its
    // details, the id of the instalments, and last the paid order.
    async query(studio) {
      const { renewal_info } = await studio.get<CourseCardDetail>(
        'hall/member/member/course-card/detail',
        await cardInInstalments(studio),
      )
      // The `!` rests on the chosen card being one that is paid in instalments. Without
      // `renewal_info` this line throws, before any order has been made.
      const renewal = { installments_id: renewal_info!.id }
      // Each call makes and pays another renewal, so opening this page changes the member's card
      // in the studio. The path becomes
      // `hallcore/member/member/member-course-card-installments/renew`.
      return { orderid: await paid(studio, `${cardOrders}-installments/renew`, renewal), org_id: 1 }
    },
  },
  'pages/users/course_card/record/index': { query: { id: 3002, type: 1 } },
  'pages/users/coupons/list/index': {},
  'pages/users/coupons/coupondetail/index': {
    async stored(studio) {
      // Takes the first coupon of the answer. An empty list raises no error here: `coupon` is then
      // `undefined`, and the page would open without one.
      const [coupon] = await studio.post<Row[]>('org-member/coupon/member/member-coupon/course-coupon-list', {
        use_limit: 7,
      })
      return { coupon_detail: coupon }
    },
  },
  'pages/users/coupons/securities/index': {},
  'pages/users/coupons/detail/index': {
    async query(studio) {
      const offers = await studio.post<Row[]>('org-member/coupon/member/coupon/purchase-list')
      // The second offer, written into the address as JSON. With fewer than two offers
      // `JSON.stringify` would return `undefined`, and the query would have no `item` to show.
      return { item: JSON.stringify(offers[1]) }
    },
  },
  'pages/users/coupons/log/index': { query: { id: 5007 } },
  'pages/users/vip/index': {},
  'pages/users/vip/result': {
    // Buys the bundle first, as the member who will see the page, because the result page asks
    // about an order that exists.
    query: async (studio) => ({ order_id: await paid(studio, 'activity/member/bundle/purchase', { id: 1 }) }),
  },
  'pages/users/gift_receive/index': { as: 'fresh' },
  'pages/users/gift_receive/pack': { as: 'fresh', query: { key: 'newbie_pack' } },
  'pages/users/gift_receive/detail': {
    as: 'fresh',
    async query(studio) {
      // The gifts are received before the page opens, by the same fresh member who then looks at
      // them. The key in the body and the one in the query have to be the same pack.
      await studio.post('activity/member/gift/receive-all', { key: 'veteran_pack' })
      return { key: 'veteran_pack' }
    },
  },
  'pages/buyCard/payment/index': { query: { price: 99, org_id: 1 } },
  'pages/buyCard/result/index': {
    // Buys card 102, the one that the card's detail page shows above. The order goes by `orderid`
    // here, without an underscore.
    query: async (studio) => ({
      orderid: await paid(studio, `${cardOrders}-purchase/create`, { course_card_spec_id: 102 }),
      org_id: 1,
    }),
  },

  // Recorded video courses
  'pages/video/index/index': {},
  'pages/video/mine/index': {},
  'pages/video/detail/index': { query: { id: 1 } },
  'pages/video/search/index': {},
  'pages/video/genre/index': {},
  'pages/video/coach/index': { query: { id: 2 } },
  'pages/video/category/index': {},
  'pages/video/novice/index': {},
  'pages/video/playback/index': {},
  'pages/video/work/index': {},
  'pages/video/all/index': {},
  'pages/video/free/index': {},
  'pages/video/auth/index': {},
  'pages/video/user/recharge/index': {},
  'pages/video/user/account/index': {},
  'pages/video/user/play/index': {},
  'pages/video/user/collection/index': {},
  'pages/video/user/info/index': {},
  'pages/video/user/activity/index': {},
  'pages/users/recharge/index': { as: 'vip' },
  'pages/users/recharge/details/index': {},
  'pages/users/recharge/record/index': {},

  // System courses and follow-along courses
  'pages/shortvideo/index': {},
  'pages/shortvideo/practice/index': { as: 'vip', query: { type: 'study' } },
  'pages/shortvideo/detail/index': { query: { id: 102 } },
  'pages/shortvideo/buy/index': { query: { id: 102 } },
  'pages/shortvideo/buy/detail/index': { as: 'vip', query: { orderId: 60001 }, waits: true },
  'pages/shortvideo/node/index': { query: { course_id: 101 } },
  'pages/shortvideo/play/index': { query: { id: 101001 } },
  'pages/shortvideo/video_comment/index': { query: { id: 1 } },
  'pages/shortvideo/fine_privacy/index': {
    query: { type: 'value_add_service_agreement' },
    mayBeBlank: true,
  },
  'pages/shortvideo/note/index': { query: { id: 101001 } },
  'pages/shortvideo/tv/index': { query: { type: 'shortvideo', video_id: 101001 } },
  'pages/stalking/index': {},
  'pages/stalking/detail/index': { query: { id: 204 } },
  'pages/stalking/series/index': {},
  'pages/stalking/series/detail': { query: { id: 1 } },
  'pages/stalking/my/record/index': {},
  'pages/stalking/my/collect/index': {},
  // The controls of these films, and their arrow, come at a tap.
  'pages/stalking/play/index': { query: { id: 204, mode: 'study', node: true }, noArrow: true },
  'pages/stalking/play/stalking': { query: { id: 204, mode: 'stalking' }, noArrow: true },
  'pages/stalking/play/weixin': { query: { id: 204, node: true } },

  // Meditation
  'pages/meditate/index': {},
  'pages/meditate/audio': { query: { id: 1 } },
  'pages/meditate/moreList': { query: { id: 11 } },
  'pages/meditate/sound-detail': { query: { id: 1 } },
  'pages/meditate/category': {},
  'pages/meditate/story': { sheets: ['更多'] },
  'pages/meditate/my': {},
  'pages/meditate/mycollection': {},
  'pages/meditate/playbackhistory': {},
  'pages/meditate/mycomment': {},

  // Discovery, reports, collections and feedback
  'pages/index_course/popular': {},
  'pages/index_course/search': {
    query: { type: 'stalking' },
    stored: { history_serach: { stalking: ['肩颈', '拜日式', '睡前'] } },
  },
  'pages/index_course/category': { query: { type: 'stalking', c_id: 2 }, sheets: ['筛选'] },
  'pages/news/index': {},
  'pages/news/detail/index': { query: { id: 2 }, sheets: ['分享'] },
  'pages/oa/index': {},
  'pages/users/collect/index': {},
  'pages/users/feedback/index': {},
  'pages/users/feedback/submit': {},
  'pages/users/user_report/index': { noArrow: true, mayBeBlank: true },
  'pages/users/user_report/hall': { query: { org_id: 1 }, noArrow: true },

  // Chat. The open conversation lives in memory alone: `chat.spec.ts` opens the pages with one.
  'pages/TUIKit/TUIPages/TUIConversation/index': { noArrow: true },
  'pages/TUIKit/TUIPages/TUIConversation/create': { query: { title: '工作群', type: 'Private' } },
  'pages/TUIKit/TUIPages/TUIChat/index': { query: { conversationName: '苏念' } },
  'pages/TUIKit/TUIPages/TUIChat/roomIndex': {},
  'pages/TUIKit/TUIPages/TUIChat/components/message-elements/video-play': {
    query: ({ origin }) => ({ videoMessage: `${origin}/api/oss/film/breathing.mp4` }),
  },
  'pages/TUIKit/TUIPages/TUIGroup/index': {},
  'pages/TUIKit/TUIPages/TUIGroup/memberOperate': { query: { type: 'add', groupID: '@TGS#friends' } },
  'pages/TUIKit/TUIPages/TUIMine/index': {},

  // Live class rooms
  'pages/room/index': { as: 'coach', ...liveClass('small'), sheets: ['设置'] },
  'pages/room/user': liveClass('small'),
  'pages/room/manager': { as: 'vip', ...liveClass('small', true) },
  'pages/room/open-class': liveClass('open'),

  // Activities
  'pages/activity/index': {},
  'pages/activity/detail/index': { query: { id: 5 }, mayBeBlank: true },
  'pages/activity/segment/index': { query: { activity_id: 5, user_id: 504 } },
  'pages/activity/segment/video': { query: { vId: 'class' } },
  'pages/activity/upload-artwork/index': {
    query: { activity_id: 8 },
    stored: { upload_work_set: { work_type: 'article', description: '题目自拟' } },
  },
  'pages/activity/work-detail/index': {
    query: { activity_id: 6, work_id: 2, stage_id: 606, is_share: true },
    mayBeBlank: true,
  },
  'pages/activity/work-show/index': { query: { id: 12 }, mayBeBlank: true },
  'pages/activity/single-player-answer/index': { query: { activity_id: 7, stage_id: 702 } },
  'pages/activity/answer-record-list/index': { query: { activity_id: 7, stage_id: 702 } },
  'pages/activity/answer-record/index': { query: { activity_id: 7, stage_id: 702, round: 1 } },
  'pages/activity/answer-details/index': { query: { stage_id: 702, round: 1, question_id: 2 } },
  'pages/activity/question-correction/index': { query: { stage_id: 702, round: 1, question_id: 2 } },
  'pages/users/user_activity/index': {},
  'pages/users/prizes/index': {},
  'pages/users/order/activity_order/index': {},
  'pages/users/order/activity_order_detail/index': { query: { id: 2_600_504 } },
  'pages/order/activityList/index': { as: 'coach' },

  // Community and the self-discipline log
  'pages/yoga_thing/index': {},
  'pages/yoga_thing/detail/index': { query: { id: 2 }, sheets: ['说点什么吧', '更多'] },
  'pages/yoga_thing/user/index': { query: { user_id: 3 } },
  'pages/yoga_thing/publish/index': { query: { message_id: 14 } },
  'pages/yoga_thing/message/index': {},
  'pages/users/report/index': { query: { id: 1 } },
  'pages/discipline/index': {},
  'pages/discipline/records/index': {},
  'pages/discipline/set-goal/index': {},

  // Private coaching
  'pages/privatecourse/coachlist': { query: { mode: 2 } },
  'pages/privatecourse/cooperate/coachdetail': { query: { coach_id: 1, hall_id: 4, class_mode: '2,3' } },
  'pages/privatecourse/cooperate/reserve': {
    as: 'vip',
    query: { ...privateCourse, hall_id: 4, classMode: 1 },
  },
  'pages/privatecourse/cooperate/addAddress': { as: 'vip', query: { type: 'update', id: 501 } },
  'pages/privatecourse/cooperate/result': {
    // Both pages that follow a private order make one through `privateOrder`, but this one takes
    // its number as `order_id` and the other as `id`.
    query: async (studio) => ({ order_id: await privateOrder(studio), hall_id: 1 }),
  },
  'pages/privatecourse/courselist': { query: { coach_id: 1, hall_id: 1, courseDate: inDays(1), mode: 1 } },
  'pages/privatecourse/coursedetail': { query: { ...privateCourse, courseDate: inDays(2) } },
  'pages/privatecourse/coursepay': {
    as: 'vip',
    query: { ...privateCourse, courseDate: `${inDays(5)} 10:00` },
  },
  'pages/privatecourse/result': {
    query: async (studio) => ({ id: await privateOrder(studio), hall_id: 1, class_mode: 0 }),
  },
  'pages/privatecourse/apply/introduce': {},
  'pages/privatecourse/apply/createcoach': { sheets: ['生日', '授课年份'] },
  'pages/privatecourse/apply/detailcoach': {
    async query(studio) {
      // The application has to be sent before its page is opened. The answer isn't needed, because
      // the page is asked for by `org_id`.
      await studio.post('hall/course/member/coach/apply', application)
      return { org_id: 1 }
    },
  },

  // The coach's workbench
  'pages/coachmanage/login/index': atWork,
  'pages/coachmanage/index/index': atWork,
  'pages/coachmanage/course/list/index': { ...atWork, query: { coach_id: 1 }, sheets: ['日历'] },
  'pages/coachmanage/course/detail/index': { ...atWork, query: { id: privateClassIds.atHome } },
  'pages/coachmanage/order/list/index': { ...atWork, query: { coach_id: 1 } },
  'pages/coachmanage/order/detail/index': { ...atWork, query: waitingOrder, sheets: ['取消预约'] },
  'pages/coachmanage/working-time/manage/index': atWork,
  'pages/coachmanage/working-time/setting/index': { ...atWork, sheets: ['开始时间'] },
  'pages/coachmanage/private/courselist': { ...atWork, query: { coach_id: 1 } },
  'pages/coachmanage/private/create': { ...atWork, query: { coach_id: 1 } },
  'pages/coachmanage/private/setting': atWork,
  'pages/coachmanage/private/coursefee': atWork,
  'pages/coachmanage/private/balance': { ...atWork, sheets: [inDays(0).slice(0, 7)] },
  'pages/coachmanage/private/withdraw': atWork,
  'pages/coachmanage/private/result': { ...atWork, noArrow: true },
  'pages/coachmanage/private/withdraw-log': atWork,
  'pages/coachmanage/user/home/index': atWork,
  'pages/coachmanage/user/home/detail-introduce': atWork,
  'pages/coachmanage/user/home/create-introduce': { ...atWork, query: { type: '个人风采照' } },
  'pages/coachmanage/user/home/bank': atWork,
  'pages/coachmanage/user/home/bindbank': { ...atWork, query: { type: 1, card_id: 1 } },
  'pages/coachmanage/user/sign-in/index': { ...atWork, query: { id: 1001 } },
  'pages/coachmanage/user/sign-result/index': atWork,
  'pages/order/coachCourse/index': { as: 'coach' },
  'pages/order/coachDetail/index': { as: 'coach', query: { id: privateClassIds.online, org_id: 1 } },
  'pages/order/adminCourse/index': { as: 'coach', query: { type: true } },

  // Partners and shareholders
  'pages/partner/index/index': asMentor,
  'pages/partner/index/qr': { ...asMentor, query: { type: 'h5' } },
  'pages/partner/index/morecode': asMentor,
  'pages/partner/index/setting': asMentor,
  'pages/partner/index/counselorIndex': asMentor,
  'pages/partner/index/counseloradd': { noArrow: true },
  'pages/partner/income/index': asMentor,
  'pages/partner/income/detail': asMentor,
  'pages/partner/income/result': { ...asMentor, query: { days: 3 }, noArrow: true },
  'pages/partner/income/balance-log': asMentor,
  'pages/partner/income/withdraw-log': { ...asMentor, query: { account_id: 502 } },
  'pages/partner/setting/index': { as: 'partner' },
  'pages/partner/setting/bindbank': { as: 'partner', query: { type: 1 } },
  'pages/partner/setting/bindsign': { as: 'counsellor' },
  'pages/partner/member/index': asMentor,
  'pages/partner/consumer/index': asMentor,
  'pages/partner/consumer/perform-log-detail': asMentor,
  'pages/partner/consumer/late-statistics': asMentor,
  'pages/partner/consumer/sale-log': { ...asMentor, query: { sale_type: 'teacher' } },
  'pages/partner/consumer/deduct-log-detail': { ...asMentor, query: { brokerage_type: 3 }, mayBeBlank: true },
  'pages/partner/consumer/quarter-log-detail': { ...asMentor, query: { date: lastDecember, type: 1 } },
  'pages/partner/advisory/list': asMentor,
  'pages/partner/advisory/apply': { query: { partner_id: 2, partner_name: '沈清和' }, noArrow: true },
  'pages/partner/advisory/applyposter': { ...asMentor, query: { partner_name: '沈清和' }, noArrow: true },
  'pages/partner/advisory/create': { query: { partner_id: 2 } },
  'pages/partner/advisory/detail': { as: 'counsellor' },
  'pages/partner/advisory/result': { as: 'vip', query: { partner_id: 2 }, noArrow: true, mayBeBlank: true },
  'pages/partner/sales/list': { as: 'partner' },
  'pages/partner/sales/create': { as: 'partner' },
  'pages/partner/promotion/list': asMentor,
  'pages/partner/promotion/detail': {
    as: 'mentor',
    // Stores the whole row, as the list before would. `asMentor` isn't spread here, since this
    // `stored` would replace its partner fields anyway; the member is named directly.
    stored: async (studio) => ({
      promotion_material: await studio.first('crm/partner/material/list', { type: 0, promotion_type: 1 }),
    }),
  },
  'pages/partner/product/list': asMentor,
  'pages/partner/product/detail': {
    ...asMentor,
    // The id comes from the list, so it doesn't depend on how the products are numbered. The
    // spread before it keeps the mentor and the stored partner fields.
    query: async (studio) => ({ id: (await studio.first('crm/product/list', { business_type: 2 })).id }),
  },
  'pages/business/statistical/index': { as: 'shareholder' },
}
