/** What the shell needs to know to open a page. */
export interface RouteOptions {
  /** 'own': the page draws its own navigation bar; otherwise the shell draws one. */
  bar?: 'own'
  /** Title of the shell's bar; '' when the page sets it at run time, the app's name when none is given. */
  title?: string
  /**
   * The page's index in `tabs` of src/config/tab-bar.ts, counted from 0, and left out on pages
   * that are no tab. No type ties the two lists together, so they must be kept in step by hand:
   * 'pages/video/index/index' has 1 here and stands second there, 'pages/mine/index' has 4 and
   * stands fifth. Whoever reorders the tabs changes both. A sixth tab would also need a 5 in this
   * union. Compare with undefined rather than test for truth, because the home page's index is 0.
   * In the table each index belongs to one page.
   */
  tab?: 0 | 1 | 2 | 3 | 4
  /**
   * Independent of `bar`: 'pages/shortvideo/play/index' has it under the shell's bar with an empty
   * title, 'pages/stalking/play/stalking' has it and draws its own. Those two are the only pages
   * that ask for it. The type is `true` and not boolean, as for the other flags here, so
   * `landscape: false` doesn't type-check: an entry switches a flag off by leaving it out, and a
   * reader of the options gets either true or undefined.
   */
  landscape?: true
  /** Transparent, over the page below, which stays drawn. */
  popup?: true
  /**
   * Asked for page by page, and not implied by another option. Both entries with `popup` set it
   * themselves, so a new popup that wants it must name it too. The others are the four pages of
   * the room, the video detail, the course node, the meditation audio and
   * 'pages/stalking/play/weixin'. The last is the only one of them under the shell's bar, so the
   * flag can't be derived from `bar: 'own'` either.
   */
  noSwipe?: true
  /**
   * Separate from `noSwipe`: only 'pages/room/open-class' has both. It is found mostly on the
   * login, registration and password pages, and also on the two chat pages, the two recharge pages
   * and the order list, under either kind of bar. No entry joins it with `pullRefresh`. The
   * table's type checks each entry, so a misspelt flag fails to compile instead of being ignored.
   */
  noBounce?: true
  /**
   * Works with either kind of bar: three lists under pages/order leave the bar to the shell, while
   * 'pages/activity/index' draws its own. This is only the page's request and holds no function to
   * call, so what a refresh loads has to come from elsewhere than this table. An entry without it
   * gets undefined, which counts as no.
   */
  pullRefresh?: true
  /**
   * Set by a single page, 'pages/users/user_setting/index', which draws its own bar as well. It is
   * a plain switch and carries no colour, so an entry can't choose a shade here. Pages that leave
   * it out have undefined.
   */
  grey?: true
  /** 'auto': the shell keeps the bottom safe area free. */
  safeBottom?: 'auto' | 'none'
}

/** Every page of the app. The page at src/pages/course/index.vue is the route pages/course/index. */
export const routes: Record<string, RouteOptions> = {
  // index
  'pages/index/index': { bar: 'own', tab: 0 },

  // mine
  'pages/mine/index': { bar: 'own', tab: 4 },

  // yoga_thing
  'pages/yoga_thing/index': { bar: 'own', tab: 2 },
  'pages/yoga_thing/detail/index': { bar: 'own' },
  'pages/yoga_thing/user/index': { bar: 'own', safeBottom: 'auto' },
  'pages/yoga_thing/publish/index': { bar: 'own' },
  'pages/yoga_thing/message/index': { bar: 'own' },

  // TUIKit
  'pages/TUIKit/TUIPages/TUIConversation/index': { bar: 'own' },
  'pages/TUIKit/TUIPages/TUIChat/components/message-elements/video-play': { bar: 'own' },
  'pages/TUIKit/TUIPages/TUIConversation/create': { title: '选择联系人' },
  'pages/TUIKit/TUIPages/TUIChat/index': { title: '', noBounce: true },
  'pages/TUIKit/TUIPages/TUIChat/roomIndex': { title: '', noBounce: true },
  'pages/TUIKit/TUIPages/TUIMine/index': { title: '我的' },
  'pages/TUIKit/TUIPages/TUIGroup/index': { title: '群管理' },
  'pages/TUIKit/TUIPages/TUIGroup/memberOperate': {},

  // room
  'pages/room/index': { bar: 'own', noSwipe: true },
  'pages/room/user': { bar: 'own', noSwipe: true },
  'pages/room/manager': { bar: 'own', noSwipe: true },
  'pages/room/open-class': { bar: 'own', noSwipe: true, noBounce: true },

  // news
  'pages/news/index': { bar: 'own' },
  'pages/news/detail/index': { bar: 'own' },

  // webview
  'pages/webview/index': { title: '' },

  // oa
  'pages/oa/index': { title: '' },

  // video
  'pages/video/index/index': { bar: 'own', tab: 1 },
  'pages/video/mine/index': { bar: 'own' },
  'pages/video/detail/index': { bar: 'own', noSwipe: true },
  'pages/video/search/index': { bar: 'own' },
  'pages/video/user/recharge/index': { bar: 'own', noBounce: true, safeBottom: 'none' },
  'pages/video/genre/index': { title: '瑜伽流派' },
  'pages/video/coach/index': { title: '瑜伽教练' },
  'pages/video/category/index': { title: '分类练习' },
  'pages/video/novice/index': { title: '新手课程' },
  'pages/video/playback/index': { title: '直播回放' },
  'pages/video/work/index': { title: '教练培训' },
  'pages/video/all/index': { title: '全部分类' },
  'pages/video/free/index': { title: '免费课程' },
  'pages/video/auth/index': { title: 'Calmfield会员授权' },
  'pages/video/user/account/index': { title: '我的账户' },
  'pages/video/user/play/index': { title: '播放记录' },
  'pages/video/user/collection/index': { title: '我的收藏' },
  'pages/video/user/info/index': { title: '基本信息' },
  'pages/video/user/activity/index': { title: '活动中心' },

  // discipline
  'pages/discipline/index': { bar: 'own', tab: 3 },
  'pages/discipline/set-goal/index': { bar: 'own', title: '设置目标' },
  'pages/discipline/records/index': { title: '练习记录' },

  // upgrade
  'pages/upgrade/upgrade-popup': { bar: 'own', popup: true, noSwipe: true },
  'pages/upgrade/newyear-popup': { bar: 'own', popup: true, noSwipe: true },

  // buyCard
  'pages/buyCard/list/index': { bar: 'own' },
  'pages/buyCard/detail/index': { bar: 'own' },
  'pages/buyCard/detail/installment': { bar: 'own' },
  'pages/buyCard/result/index': { bar: 'own' },
  'pages/buyCard/detail/private': { title: '' },
  'pages/buyCard/payment/index': { title: '购卡支付' },

  // users
  'pages/users/login/index': { bar: 'own', noBounce: true, safeBottom: 'none' },
  'pages/users/login/accountLogin': { bar: 'own', noBounce: true },
  'pages/users/register_info/index': { bar: 'own' },
  'pages/users/user_wechat/index': { bar: 'own' },
  'pages/users/sign_result/index': { bar: 'own' },
  'pages/users/user_info/index': { bar: 'own' },
  'pages/users/user_setting/index': { bar: 'own', grey: true },
  'pages/users/course_card/list/index': { bar: 'own' },
  'pages/users/course_card/detail/index': { bar: 'own' },
  'pages/users/course_card/detail/paydetail': { bar: 'own' },
  'pages/users/course_card/record/index': { bar: 'own' },
  'pages/users/coupons/list/index': { bar: 'own' },
  'pages/users/coupons/coupondetail/index': { bar: 'own' },
  'pages/users/scan_code/index': { bar: 'own' },
  'pages/users/user_report/index': { bar: 'own' },
  'pages/users/user_report/hall': { bar: 'own' },
  'pages/users/vip/index': { bar: 'own' },
  'pages/users/vip/result': { bar: 'own' },
  'pages/users/prizes/index': { bar: 'own', title: '荣誉证书' },
  'pages/users/order/activity_order/index': { bar: 'own' },
  'pages/users/order/activity_order_detail/index': { bar: 'own' },
  'pages/users/gift_receive/index': { bar: 'own' },
  'pages/users/gift_receive/pack': { bar: 'own' },
  'pages/users/gift_receive/detail': { bar: 'own' },
  'pages/users/recharge/index': { bar: 'own', noBounce: true },
  'pages/users/recharge/details/index': { bar: 'own' },
  'pages/users/recharge/record/index': { bar: 'own' },
  'pages/users/feedback/index': { bar: 'own' },
  'pages/users/feedback/submit': { bar: 'own' },
  'pages/users/user_letter/index': { bar: 'own' },
  'pages/users/test-select/index': { bar: 'own' },
  'pages/users/register/index': { title: '注册', noBounce: true },
  'pages/users/password/index': { title: '', noBounce: true },
  'pages/users/changePaw/index': { title: '', noBounce: true },
  'pages/users/codePaw/index': { title: '', noBounce: true },
  'pages/users/user_bind/index': { title: '', noBounce: true },
  'pages/users/user_img/index': { title: '', noBounce: true },
  'pages/users/user_logout/index': { title: '' },
  'pages/users/sign/index': { title: '签到' },
  'pages/users/popup/index': { title: '弹出框Demo' },
  'pages/users/user_privacy/index': { title: '' },
  'pages/users/im/index': {},
  'pages/users/info_update/index': { title: '修改昵称' },
  'pages/users/report/index': { title: '投诉举报' },
  'pages/users/course_card/detail/result': { title: '' },
  'pages/users/course_card/close_card/index': { title: '已失效课程卡' },
  'pages/users/coupons/securities/index': { title: '优惠券购买' },
  'pages/users/coupons/detail/index': { title: '购买详情' },
  'pages/users/coupons/log/index': { title: '使用记录' },
  'pages/users/user_activity/index': { title: '我的报名' },
  'pages/users/collect/index': { title: '我的收藏' },
  'pages/users/wechat_bind_phone/index': { title: '', noBounce: true },
  'pages/users/buyCard/index': { title: '' },

  // course
  'pages/course/index': { bar: 'own' },
  'pages/course/detail/index': { bar: 'own' },
  'pages/course/pay/index': { bar: 'own' },
  'pages/course/create/index': { bar: 'own' },
  'pages/course/queue/index': { bar: 'own' },
  'pages/course/detail/comment': { title: '教练评价' },
  'pages/course/coupons/index': {},
  'pages/course/remark/index': {},
  'pages/course/group/index': { title: '切换门店' },
  'pages/course/viewDetail': { title: '' },

  // order
  'pages/order/list/index': { bar: 'own', noBounce: true },
  'pages/order/detail/index': { bar: 'own' },
  'pages/order/coachDetail/index': { bar: 'own' },
  'pages/order/adminCourse/index': { title: '课程巡视', pullRefresh: true },
  'pages/order/activityList/index': { title: '线上课程', pullRefresh: true },
  'pages/order/coachCourse/index': { title: '教练课表', pullRefresh: true },
  'pages/order/appraise/index': { title: '评价' },

  // shortvideo
  'pages/shortvideo/index': { bar: 'own' },
  'pages/shortvideo/detail/index': { bar: 'own' },
  'pages/shortvideo/practice/index': { bar: 'own' },
  'pages/shortvideo/buy/index': { bar: 'own' },
  'pages/shortvideo/buy/detail/index': { bar: 'own' },
  'pages/shortvideo/node/index': { bar: 'own', noSwipe: true },
  'pages/shortvideo/video_comment/index': {},
  'pages/shortvideo/fine_privacy/index': {},
  'pages/shortvideo/play/index': { title: '', landscape: true },
  'pages/shortvideo/note/index': { title: '课程笔记' },
  'pages/shortvideo/tv/index': { title: '投电视' },

  // meditate
  'pages/meditate/my': { bar: 'own' },
  'pages/meditate/audio': { bar: 'own', noSwipe: true, safeBottom: 'none' },
  'pages/meditate/moreList': { bar: 'own' },
  'pages/meditate/sound-detail': { bar: 'own' },
  'pages/meditate/category': { bar: 'own' },
  'pages/meditate/index': { title: '冥想' },
  'pages/meditate/mycollection': { title: '我的收藏' },
  'pages/meditate/playbackhistory': { title: '播放历史' },
  'pages/meditate/mycomment': { title: '我的评论' },
  'pages/meditate/story': { title: '冥想故事' },

  // business
  'pages/business/statistical/index': { title: '营业报表' },

  // privatecourse
  'pages/privatecourse/coachlist': { bar: 'own' },
  'pages/privatecourse/coursedetail': { bar: 'own' },
  'pages/privatecourse/courselist': { bar: 'own' },
  'pages/privatecourse/coursepay': { bar: 'own' },
  'pages/privatecourse/result': { bar: 'own' },
  'pages/privatecourse/apply/introduce': { bar: 'own' },
  'pages/privatecourse/apply/detailcoach': { bar: 'own' },
  'pages/privatecourse/cooperate/reserve': { bar: 'own' },
  'pages/privatecourse/cooperate/addAddress': { bar: 'own' },
  'pages/privatecourse/cooperate/result': { bar: 'own' },
  'pages/privatecourse/cooperate/coachdetail': { bar: 'own' },
  'pages/privatecourse/apply/createcoach': { title: '教练入驻申请' },

  // coachmanage
  'pages/coachmanage/course/detail/index': { bar: 'own' },
  'pages/coachmanage/private/result': { bar: 'own' },
  'pages/coachmanage/login/index': { title: '绑定' },
  'pages/coachmanage/index/index': { title: 'Lumora助手' },
  'pages/coachmanage/course/list/index': { title: '课表' },
  'pages/coachmanage/order/list/index': { title: '私教预约订单' },
  'pages/coachmanage/order/detail/index': { title: '预约订单详情' },
  'pages/coachmanage/working-time/manage/index': { title: '工作时间管理' },
  'pages/coachmanage/working-time/setting/index': { title: '休息设置' },
  'pages/coachmanage/user/home/index': { title: '教练资料' },
  'pages/coachmanage/user/sign-in/index': { title: '签到' },
  'pages/coachmanage/user/sign-result/index': { title: '签到结果' },
  'pages/coachmanage/private/courselist': { title: '私教课程设置' },
  'pages/coachmanage/private/coursefee': { title: '课时费结算' },
  'pages/coachmanage/private/create': { title: '私教课程设置' },
  'pages/coachmanage/private/setting': { title: '授课设置' },
  'pages/coachmanage/private/balance': { title: '余额变动明细' },
  'pages/coachmanage/private/withdraw': { title: '提现' },
  'pages/coachmanage/private/withdraw-log': { title: '提现记录' },
  'pages/coachmanage/user/home/detail-introduce': { title: '授课介绍' },
  'pages/coachmanage/user/home/create-introduce': { title: '' },
  'pages/coachmanage/user/home/bank': { title: '课时费结算配置' },
  'pages/coachmanage/user/home/bindbank': { title: '绑定银行卡' },

  // stalking
  'pages/stalking/index': { bar: 'own' },
  'pages/stalking/detail/index': { bar: 'own' },
  'pages/stalking/play/index': { bar: 'own' },
  'pages/stalking/play/stalking': { bar: 'own', landscape: true },
  'pages/stalking/series/index': { bar: 'own' },
  'pages/stalking/series/detail': { bar: 'own' },
  'pages/stalking/my/record/index': { bar: 'own' },
  'pages/stalking/my/collect/index': { bar: 'own' },
  'pages/stalking/play/weixin': { title: '', noSwipe: true },

  // partner
  'pages/partner/index/counselorIndex': { bar: 'own' },
  'pages/partner/index/morecode': { bar: 'own' },
  'pages/partner/index/setting': { bar: 'own' },
  'pages/partner/income/detail': { bar: 'own' },
  'pages/partner/income/result': { bar: 'own' },
  'pages/partner/setting/index': { bar: 'own' },
  'pages/partner/setting/bindsign': { bar: 'own' },
  'pages/partner/advisory/list': { bar: 'own' },
  'pages/partner/advisory/apply': { bar: 'own' },
  'pages/partner/advisory/applyposter': { bar: 'own' },
  'pages/partner/advisory/detail': { bar: 'own' },
  'pages/partner/advisory/result': { bar: 'own' },
  'pages/partner/promotion/list': { bar: 'own' },
  'pages/partner/product/list': { bar: 'own' },
  'pages/partner/index/counseloradd': { bar: 'own' },
  'pages/partner/index/index': { title: '顾问中心' },
  'pages/partner/index/qr': { title: '个人推广码' },
  'pages/partner/income/index': { title: '我的余额' },
  'pages/partner/income/balance-log': { title: '余额变动明细' },
  'pages/partner/income/withdraw-log': { title: '提现记录' },
  'pages/partner/member/index': { title: '我的会员' },
  'pages/partner/consumer/index': { title: '销售业绩' },
  'pages/partner/consumer/perform-log-detail': { title: '会员消费明细' },
  'pages/partner/consumer/late-statistics': { title: '往期业绩' },
  'pages/partner/consumer/sale-log': { title: '佣金明细' },
  'pages/partner/consumer/deduct-log-detail': { title: '佣金扣除明细' },
  'pages/partner/consumer/quarter-log-detail': { title: '季度销售明细' },
  'pages/partner/setting/bindbank': { title: '' },
  'pages/partner/advisory/create': { title: '顾问申请' },
  'pages/partner/sales/list': { title: '销售团队' },
  'pages/partner/sales/create': { title: '' },
  'pages/partner/promotion/detail': { title: '素材详情' },
  'pages/partner/product/detail': { title: '产品详情' },

  // activity
  'pages/activity/index': { bar: 'own', pullRefresh: true },
  'pages/activity/detail/index': { bar: 'own' },
  'pages/activity/segment/index': { bar: 'own' },
  'pages/activity/upload-artwork/index': { bar: 'own' },
  'pages/activity/work-detail/index': { bar: 'own' },
  'pages/activity/work-show/index': { bar: 'own' },
  'pages/activity/single-player-answer/index': { bar: 'own' },
  'pages/activity/answer-record/index': { bar: 'own' },
  'pages/activity/answer-record-list/index': { bar: 'own' },
  'pages/activity/answer-details/index': { bar: 'own' },
  'pages/activity/question-correction/index': { bar: 'own' },
  'pages/activity/segment/video': { title: '直播回放' },

  // index_course
  'pages/index_course/popular': { bar: 'own' },
  'pages/index_course/search': { bar: 'own' },
  'pages/index_course/category': { bar: 'own' },
}
