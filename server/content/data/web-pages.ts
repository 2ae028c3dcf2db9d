/** What a page posts to the app, when it is shown inside. */
export interface WebMessage {
  /**
   * Names what the app is asked to do; the page's own script compares it too, with groupId and
   * saveStorage.
   */
  action: string
  /**
   * Carries the details of actions other than navigate; for openMiniProgram the path is in here,
   * not in the field below.
   */
  value?: object | string
  /**
   * Goes with navigate: a page of the app, with its query where one is needed.
   */
  path?: string
}

/**
 * One page as data, which bodyOf in h5.ts turns into HTML: picture or video, title, texts, an
 * offer if something is sold, then the buttons.
 */
export interface WebPage {
  /**
   * Passed to webPage and also shown as the heading.
   */
  title: string
  /** Of the object store. */
  picture: string
  /**
   * Each becomes a paragraph of its own, in this order.
   */
  texts: string[]
  /** Sells these: packages, or cards of a welfare provider. */
  sells?: 'package' | 'welfare'
  /**
   * When true, the video takes the picture's place and the picture becomes its poster.
   */
  video?: boolean
  /**
   * Shown below the offer in this order; a page may leave them out, and bodyOf then takes an empty
   * list.
   */
  buttons?: [text: string, message: WebMessage][]
}

/**
 * Shared by the welfare and coupon pages, so a change here alters both.
 */
const login: [string, WebMessage] = [
  '登录或刷新身份',
  { action: 'token', value: { jump: false, autoLogin: true } },
]

/** The studio's web pages, by the end of their address; the first that fits counts. */
export const webPages: [path: string, page: WebPage][] = [
  [
    '/new-welfare-h5/index',
    {
      title: '公益专区',
      picture: 'banner/welfare-1.jpg',
      texts: ['每一张公益卡，都会变成社区里的一节免费瑜伽课。', '购买后在“我的课程卡”里使用，全部门店通用。'],
      sells: 'welfare',
      buttons: [login],
    },
  ],
  [
    '/new-welfare-h5/banner',
    {
      title: '公益活动',
      picture: 'banner/welfare-2.jpg',
      texts: ['本月的社区课堂在静安公园，欢迎带上邻居一起来。'],
      buttons: [['查看附近门店的课程', { action: 'navigate', path: '/pages/course/index' }]],
    },
  ],
  [
    '/coupons/20230325/giftpack',
    {
      title: '新人礼包',
      picture: 'banner/gift-3.jpg',
      texts: ['第一次来 Lumora？礼包里有三节体验课和一张优惠券。'],
      buttons: [
        ['去领取', { action: 'navigate', path: '/pages/users/gift_receive/index' }],
        ['在微信里送给朋友', { action: 'openMiniProgram', value: { path: '/pages/gift/index' } }],
      ],
    },
  ],
  [
    '/receive-coupon',
    {
      title: '领取优惠券',
      picture: 'coupon/1.jpg',
      texts: ['优惠券会放进您的账户，下次约课时自动可选。'],
      buttons: [login, ['查看我的优惠券', { action: 'navigate', path: '/pages/users/coupons/list/index' }]],
    },
  ],
  [
    '/activity/video-',
    {
      title: '活动视频',
      picture: 'video/8.jpg',
      texts: ['跟着视频做完三组呼吸，再回到活动页打卡。'],
      video: true,
      buttons: [
        ['在这台手机上记住进度', { action: 'saveStorage', value: { card_device_id: 'demo-device' } }],
      ],
    },
  ],
  [
    '/app-partner/service/index',
    {
      title: '合作伙伴服务',
      picture: 'hall/5.jpg',
      texts: ['推广素材、结算说明和常见问题都在这里。'],
      buttons: [['打开顾问中心', { action: 'navigate', path: '/pages/partner/index/index' }]],
    },
  ],
  [
    '/card-promotion',
    {
      title: '课程卡套餐',
      picture: 'banner/card-4.jpg',
      texts: ['套餐只在这里有，付款后马上可以约课。'],
      sells: 'package',
      buttons: [['按静安店查看', { action: 'groupId', value: { city_id: '1' } }]],
    },
  ],
  [
    '/video-auth',
    {
      title: 'Calmfield 会员授权',
      picture: 'course/6.jpg',
      texts: ['确认后，您在 Calmfield 的余额会转到这个账户。这是演示页面，不会真的转移。'],
    },
  ],
]
