/** A banner of the content store. Its picture is drawn with the words; a bar breaks their line. */
interface Poster {
  name: string
  words: string
  line: string
  /** About rest, and so a night scene. */
  dark?: true
  /** Some titles tell the app what to do with the banner. */
  title?: string
  link_type: number
  /** "h5://" stands for the address of the studio's web pages. */
  link: string
}

/** What the carousels of the tabs show, by their label. */
export const posters: Record<string, Poster[]> = {
  yoga_homepage_banner: [
    {
      name: 'online-class',
      words: '好老师|就在客厅里',
      line: '线上小班课 · 实时指导',
      link_type: 20,
      link: 'app://pages/course/index?mode=2',
    },
    {
      name: 'sleep',
      words: '今晚，|早一点睡着',
      line: '二十分钟雨夜冥想',
      dark: true,
      link_type: 15,
      link: '1',
    },
    {
      name: 'retreat',
      words: '去山里|待两天',
      line: '莫干山静修营报名中',
      link_type: 7,
      link: '1',
    },
    {
      name: 'neighbours',
      words: '带上邻居，|去公园练',
      line: '本月的公益社区课堂',
      link_type: 30,
      link: 'h5://new-welfare-h5/banner?from=home',
    },
  ],
  follow_banner: [
    {
      name: 'spine',
      words: '21天|柔软脊柱计划',
      line: '每天二十分钟，跟着练',
      link_type: 3,
      link: '1',
    },
    {
      name: 'morning',
      words: '早安，|先伸个懒腰',
      line: '清晨唤醒',
      link_type: 2,
      link: '201',
    },
  ],
  video_banner: [
    { name: 'seasons', words: '跟着四季|练阴瑜伽', line: '陆清和新课 · 首节免费', link_type: 6, link: '1' },
    {
      name: 'first-steps',
      words: '第一次上垫|从这里开始',
      line: '写给零基础的你',
      link_type: 20,
      link: 'app://pages/video/novice/index',
    },
    {
      name: 'body-parts',
      words: '哪里紧，|就练哪里',
      line: '按部位找到合适的课',
      link_type: 20,
      link: 'app://pages/video/category/index?id=3',
    },
    {
      name: 'former-site',
      words: '老朋友，|欢迎回来',
      line: 'Calmfield 会员余额转入',
      title: 'calmfield_member_auth',
      link_type: 20,
      link: '',
    },
  ],
  meditate_banner: [
    {
      name: 'quiet',
      words: '安静下来，|听见自己',
      line: '一分钟呼吸空间',
      dark: true,
      link_type: 15,
      link: '2',
    },
    {
      name: 'rain',
      words: '雨的|十二种声音',
      line: '全新声音场景专辑',
      dark: true,
      link_type: 25,
      link: '1',
    },
  ],
  activity_banner: [
    { name: 'together', words: '一起练，|才更有意思', line: '本月活动陆续开放报名', link_type: 7, link: '1' },
    {
      name: 'contest',
      words: '秀出你的|瑜伽时刻',
      line: '赛事活动一览',
      link_type: 20,
      link: 'app://pages/activity/index',
    },
  ],
}
