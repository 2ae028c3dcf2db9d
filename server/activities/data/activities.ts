/*
 * Builds the demo activities as plain plan data, with each moment reckoned from the calendar
 * passed in, so that on whatever day the server starts some activities are over, some are running
 * and some are still to come. Small helpers make the repeated parts (steps, pictures, classes,
 * spans), and the list at the end puts them together with the forms. Where an activity consists of
 * live classes, the classes are made first and its span is read off them, so the two cannot
 * disagree. The times are fixed at the call and do not move on afterwards.
 */
import { pictureOf, type Subject } from '../../media/library.ts'
import { day, type LiveClass, type Plan, type Span, type Step } from '../plan.ts'
import { campusForm, contactForm, photoFields, retreatForm, retreatJourney } from './forms.ts'

/**
 * Results are moments in ms, as in `Span`. Negative days lie in the past: `at(-3, '09:00')` is
 * nine o'clock three days ago.
 */
interface Calendar {
  /** A time of the day so many days from today. */
  at: (days: number, time: string) => number
  /** The hour that begins shortly, or has begun. */
  soon: Span
}

/**
 * One object shared by the plans. That works because a stage id is found by looking for the step
 * within its own plan, where it stands once. A plan that needs a form spreads it into a new object
 * instead of changing this one. `as const` keeps the type at 'register', without which it would
 * not fit the `Step` union.
 */
const signUp = { type: 'register', title: '报名' } as const
/**
 * Takes yuan but stores cents: `fee(59, 24)` gives 5900 cents. The refund hours count back from
 * the start of the whole activity, not from the payment.
 */
const fee = (yuan: number, refundHours: number): Step => ({
  type: 'payment',
  title: '支付',
  cents: yuan * 100,
  refundHours,
})

/**
 * Numbers the pictures from three times the activity's id: activity 2 gets 6, 7 and 8, activity 3
 * gets 9, 10 and 11. With up to three subjects no number comes up in two activities; a fourth
 * would take the first number of the next one.
 */
const pictures = (id: number, ...subjects: Subject[]) =>
  subjects.map((subject, index) => pictureOf(subject, id * 3 + index))

/**
 * Shared by the classes of every activity here; the line break inside it is part of the text.
 */
const classNotice = '请提前 10 分钟进入课堂，把手机横放在能看到全身的位置。\n课前一小时内不宜进食。'

/** One class a day; that of the given place in the row is held in the given hour. */
function dailyClasses(activityId: number, titles: string[], [start, end]: Span, place = 0): LiveClass[] {
  // Ids leave room for a hundred classes per activity: the third class of activity 5 is 700502,
  // and activity 13 begins at 701300. They must stay distinct because a class's id is also that of
  // its room. With `place` 2, index 0 falls two days before the given hour, index 2 on it and
  // index 4 two days after. The shift is a fixed 24 hours in ms.
  return titles.map((title, index) => ({
    id: 700_000 + activityId * 100 + index,
    title,
    coachId: 1,
    start: start + (index - place) * day,
    end: end + (index - place) * day,
    notice: classNotice,
  }))
}

/**
 * From the start of the first class to the end of the last. It relies on the order that
 * `dailyClasses` gives and on at least one class; an empty list would throw here.
 */
const spanOf = (classes: LiveClass[]): Span => [classes[0]!.start, classes.at(-1)!.end]

/** Newest first. */
export function activityPlans({ at, soon }: Calendar): Plan[] {
  // Whole-day spans open at nine in the morning and close at eight in the evening: `days(-6, 12)`
  // began six days ago and ends in twelve days at 20:00.
  const days = (from: number, to: number): Span => [at(from, '09:00'), at(to, '20:00')]
  // The third of five classes falls in the coming hour, so two have been held and two are ahead.
  // The camp thus began two days before `soon`, and its 24 refund hours ran out a day before that.
  const spineClasses = dailyClasses(
    5,
    ['认识脊柱', '松开肩颈', '唤醒胸椎', '稳定腰腹', '串联与放松'],
    soon,
    2,
  )
  // Three mornings, 15 to 17 days from now. Sign-up for this camp opens in four days and closes at
  // 20:00 on the evening before the first class.
  const dawnClasses = dailyClasses(
    4,
    ['唤醒呼吸', '拜日式入门', '站立与平衡'],
    [at(15, '06:30'), at(15, '07:15')],
  )
  // Two evenings, six and seven days from now, with sign-up closing on day 5 at 20:00.
  const breathClasses = dailyClasses(13, ['腹式呼吸', '清理经络调息'], [at(6, '20:00'), at(6, '20:45')])

  // Ids do not follow the position in the list (13 stands before 12), so look a plan up by its id.
  // The order of steps matters twice: it is the order in which members pass them, and it numbers
  // the stages, so inserting a step renumbers those behind it. Several numbers are chosen together
  // with the demo registrations: activity 11 has 9 others for 10 places, and the plain member
  // takes the last. Sign-up ends with `soon[1]` in activities 2, 3 and 11, which keeps it open
  // while they are being held.
  return [
    {
      id: 1,
      title: '莫干山静修营：两天一夜，与山同息',
      type: 1,
      pictures: pictures(1, 'landscape', 'tea', 'meditation'),
      description: '在竹林里练习，在山风里吃饭、散步、早睡。零基础也可以参加。',
      detail: {
        第一天: '上午抵达后坞村，午后竹林行禅与阴瑜伽，晚间颂钵放松。',
        第二天: '日出时分练习拜日式，早餐后茶席分享，午后返程。',
        费用包含: '一晚双人间住宿、四餐、全部课程、接送与户外保险。',
      },
      address: '浙江省湖州市莫干山后坞村',
      signup: days(-6, 12),
      held: [at(16, '08:30'), at(17, '17:00')],
      places: 24,
      others: 20,
      steps: [
        { ...signUp, form: retreatForm, branch: retreatJourney },
        fee(1280, 72),
        { type: 'check_in', title: '签到', by: 'click' },
      ],
    },
    {
      id: 2,
      title: '一起练：108遍拜日式公开课',
      type: 2,
      pictures: pictures(2, 'group', 'woman', 'close-up'),
      description: '跟着口令，一遍一遍，把注意力交还给呼吸。累了随时可以回到婴儿式。',
      detail: { 适合谁: '练过拜日式 A 的朋友。', 需要准备: '一张垫子、一条毛巾和一杯温水。' },
      signup: [at(-3, '09:00'), soon[1]],
      held: soon,
      others: 186,
      steps: [
        signUp,
        { type: 'attend_class', title: '上课', classes: [dailyClasses(2, ['108遍拜日式'], soon)[0]!] },
      ],
    },
    {
      id: 3,
      title: '城市草坪 · 滨江公益课',
      type: 1,
      pictures: pictures(3, 'park', 'group', 'pair'),
      description: '在江边的草地上练一个小时，现场提供垫子。',
      detail: { 集合地点: '龙美术馆南侧大草坪，认准青色旗帜。', 如遇下雨: '改在徐汇馆一号教室进行。' },
      address: '上海市徐汇滨江绿地',
      signup: [at(-10, '09:00'), soon[1]],
      held: soon,
      places: 60,
      others: 42,
      steps: [
        { ...signUp, form: contactForm },
        { type: 'check_in', title: '签到', by: 'show_code' },
      ],
    },
    {
      id: 4,
      title: '三日早起唤醒营',
      type: 3,
      pictures: pictures(4, 'woman', 'landscape'),
      description: '连续三个清晨，每天四十五分钟，给早起一个理由。',
      detail: { 上课方式: '直播小班，教练看得到你，也会纠正你。' },
      signup: days(4, 14),
      held: spanOf(dawnClasses),
      others: 0,
      steps: [signUp, fee(59, 24), { type: 'batch_attend_class', title: '上课', classes: dawnClasses }],
    },
    {
      id: 5,
      title: '五天脊柱养护训练营',
      type: 3,
      pictures: pictures(5, 'man', 'props', 'close-up'),
      description: '写给久坐的人。中途加入也来得及，上过的课都有回放。',
      detail: {
        你会学到: '一套每天十分钟、在办公室也能做的脊柱练习。',
        回放: '每节课结束后七天内可以观看。',
      },
      signup: days(-12, 2),
      held: spanOf(spineClasses),
      places: 80,
      others: 57,
      steps: [signUp, fee(99, 24), { type: 'batch_attend_class', title: '上课', classes: spineClasses }],
    },
    {
      id: 6,
      title: '「我与瑜伽」主题征文大赛',
      type: 1,
      isCompetition: true,
      pictures: pictures(6, 'meditation', 'plant', 'medal'),
      description: '写下垫子上发生的一件小事。通过评审的作品进入大众投票，获奖者得到电子证书。',
      detail: { 赛程: '投稿、评审、投票，在静安馆颁奖。', 评选标准: '真实比华丽更重要。' },
      address: '上海市静安区南京西路1266号3层',
      signup: days(-8, 20),
      held: days(-8, 30),
      others: 73,
      steps: [
        signUp,
        {
          type: 'group',
          title: '投稿',
          steps: [
            {
              type: 'upload_work',
              title: '提交征文',
              set: { work_type: 'article', description: '题目自拟，800 字以内，可以配图。须为本人原创。' },
              options: { content_max: 800, max_modify_times: 2 },
            },
            { type: 'read_clock', title: '晨读打卡', days: 3 },
          ],
        },
        { type: 'review', title: '查看评审', method: 'score' },
        { type: 'work-vote', title: '拉票' },
        { type: 'award-assessment', title: '查看奖项', prize: '一等奖' },
      ],
    },
    {
      id: 7,
      title: '瑜伽知识挑战赛',
      type: 1,
      isCompetition: true,
      pictures: pictures(7, 'props', 'medal'),
      description: '共三轮，每轮五题，每题限时 20 秒。答对一题得 20 分，各轮得分累加。',
      detail: { 题目范围: '体式、呼吸、解剖常识与练习安全。', 参加方式: '到馆用自己的手机作答。' },
      address: '上海市静安区南京西路1266号3层',
      signup: days(-5, 10),
      held: days(-5, 12),
      others: 312,
      steps: [signUp, { type: 'answer', title: '答题', rounds: 3, seconds: 20 }],
    },
    {
      id: 8,
      title: '高校瑜伽摄影赛',
      type: 1,
      isCompetition: true,
      pictures: pictures(8, 'pair', 'park', 'woman'),
      description: '面向在校学生，个人或小组均可参加。',
      detail: { 主题: '校园里的一个体式。', 展览: '入围作品在徐汇馆展出。' },
      address: '上海市徐汇区龙腾大道2350号1层',
      signup: days(-4, 18),
      held: days(-4, 25),
      others: 28,
      steps: [
        { ...signUp, form: campusForm },
        {
          type: 'upload_work',
          title: '上传作品',
          set: { work_type: 'image', description: '一至三张，每张不超过 10MB。', fields: photoFields },
          options: { content_max: 10, content_num_max: 3, max_modify_times: 2 },
        },
        { type: 'review', title: '查看评审', method: 'pass' },
        { type: 'award-assessment', title: '查看奖项', prize: '优秀作品奖' },
      ],
    },
    {
      id: 9,
      title: '七日晨练打卡',
      type: 3,
      pictures: pictures(9, 'woman', 'park', 'food'),
      description: '每天上传一张练习照片，连续七天即可领取证书。',
      detail: { 规则: '每天一次，中断后重新计数。' },
      signup: days(-14, -5),
      held: days(-7, 14),
      others: 240,
      invitation: 'MORNING',
      steps: [signUp, { type: 'read_clock', title: '打卡', days: 7 }],
    },
    {
      id: 10,
      title: '西湖桨板瑜伽体验日',
      type: 1,
      isPaused: true,
      pictures: pictures(10, 'sea', 'landscape'),
      description: '因水域管理调整，报名暂停，恢复时间另行通知。',
      detail: { 安全保障: '每四人配一名救生员，全程穿着救生衣。' },
      address: '浙江省杭州市西湖区茅家埠',
      signup: days(-7, 15),
      held: [at(20, '09:30'), at(20, '12:00')],
      places: 12,
      others: 5,
      steps: [signUp, fee(268, 48), { type: 'check_in', title: '签到', by: 'click' }],
    },
    {
      id: 11,
      title: '颂钵音疗工作坊',
      type: 1,
      pictures: pictures(11, 'bowl', 'candle', 'studio'),
      description: '躺下，听一个小时。小班进行，只有十个位置。',
      detail: { 温馨提示: '请穿宽松保暖的衣物，到场后扫描前台的活动码签到。' },
      address: '上海市静安区愚园路 68 号 3 楼',
      signup: [at(-9, '09:00'), soon[1]],
      held: soon,
      places: 10,
      others: 9,
      steps: [signUp, fee(168, 12), { type: 'check_in', title: '签到', by: 'scan_code' }],
    },
    {
      id: 13,
      title: '两晚呼吸入门营',
      type: 3,
      pictures: pictures(13, 'meditation', 'candle'),
      description: '睡前四十五分钟，从一次完整的呼吸学起。',
      detail: { 需要准备: '一个安静的角落和一只坐垫。' },
      signup: days(-20, 5),
      held: spanOf(breathClasses),
      places: 30,
      others: 18,
      steps: [signUp, fee(39, 24), { type: 'batch_attend_class', title: '上课', classes: breathClasses }],
    },
    {
      id: 12,
      title: '「垫上四季」作品展',
      type: 1,
      isCompetition: true,
      pictures: pictures(12, 'group', 'medal', 'plant'),
      description: '感谢每一位投稿的朋友，获奖证书已发放到「我的证书」。',
      detail: { 评委的话: '最打动我们的，都是平常日子里的练习。' },
      address: '上海市静安区南京西路1266号3层',
      signup: days(-70, -45),
      held: [at(-70, '09:00'), at(-30, '18:00')],
      others: 96,
      categories: ['摄影', '文字', '影音'],
      steps: [
        signUp,
        {
          type: 'upload_work',
          title: '上传作品',
          set: { work_type: 'file' },
          options: { content_num_max: 3 },
        },
        { type: 'review', title: '查看评审', method: 'score' },
        { type: 'award-assessment', title: '查看奖项', prize: '二等奖' },
      ],
    },
  ]
}
