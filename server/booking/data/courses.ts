/** What is taught; the timetable says when. */
export interface Course {
  /**
   * Also the name under which a booking's money is reported to sales.
   */
  name: string
  /**
   * The bare file name: describe in the class list puts the folder before it and .jpg after it.
   */
  picture: string
  /** 1 group, 2 private, 3 enterprise, 4 small class. */
  type: 1 | 2 | 3 | 4
  /** Cents; 0 when only course cards pay. */
  price: number
  /** 0 to 2. */
  strength: number
  /**
   * Passed to the app as they stand, in this order.
   */
  labels: string[]
  /** None: open to every level. */
  level?: number
  /** Indexes of the coaches who teach it. */
  coaches: [number, ...number[]]
  introduction: string
}

/**
 * Defaults that each course spreads first, so a field written after them wins: the shoulder class
 * costs 9800 instead of 8800. The const assertion keeps type as the literal 1; widened to number
 * it would no longer fit Course.
 */
const group = { type: 1, price: 8800, strength: 1 } as const
/**
 * Works like the group defaults: the bedtime class lowers the price from 4900 to 3950 and the
 * strength from 1 to 0.
 */
const small = { type: 4, price: 4900, strength: 1 } as const

/**
 * The tuple type demands at least one course, so an empty list doesn't compile and the first entry
 * is known to exist. A level should be one that the studio lists in its levels, because describe
 * looks the name up there and shows an empty one otherwise: level 3 has a name only in studio 1,
 * level 4 only in studio 3.
 */
export const groupCourses: [Course, ...Course[]] = [
  {
    ...group,
    name: '晨间唤醒流瑜伽',
    picture: 'morning-flow',
    labels: ['流瑜伽', '唤醒身体'],
    level: 1,
    coaches: [0, 3],
    introduction: '从缓慢的呼吸和脊柱活动开始，逐步串联成完整的拜日式，让身体在一天开始时醒来。',
  },
  {
    ...group,
    name: '肩颈舒缓理疗',
    picture: 'shoulders',
    price: 9800,
    strength: 0,
    labels: ['理疗', '久坐人群'],
    coaches: [4],
    introduction: '针对长期伏案带来的肩颈紧张，用瑜伽砖和伸展带打开胸腔、放松斜方肌，适合零基础。',
  },
  {
    ...group,
    name: '阴瑜伽与颂钵',
    picture: 'yin',
    strength: 0,
    labels: ['阴瑜伽', '助眠'],
    coaches: [1],
    introduction: '每个体式停留三到五分钟，在颂钵的余音里松开深层筋膜。请穿暖和一些。',
  },
  {
    ...group,
    name: '核心普拉提',
    picture: 'pilates',
    price: 10800,
    strength: 2,
    labels: ['普拉提', '核心'],
    level: 2,
    coaches: [2],
    introduction: '垫上普拉提，专注腹部深层与骨盆稳定。强度较高，建议有三个月以上的练习基础。',
  },
  {
    ...group,
    name: '空中瑜伽入门',
    picture: 'aerial',
    price: 12850,
    labels: ['空中瑜伽', '减压'],
    level: 1,
    coaches: [3],
    introduction: '借助吊床完成伸展与倒置，减轻关节压力。课前两小时请勿进食，勿佩戴首饰。',
  },
  {
    ...group,
    name: '阿斯汤加一序列',
    picture: 'ashtanga',
    strength: 2,
    labels: ['阿斯汤加', '力量'],
    level: 3,
    coaches: [0],
    introduction: '以固定顺序完成一序列半程练习，口令为梵文计数。适合熟悉拜日A、B的学员。',
  },
  {
    ...group,
    name: '孕期安心瑜伽',
    picture: 'prenatal',
    strength: 0,
    labels: ['孕产', '呼吸'],
    level: 4,
    coaches: [5],
    introduction: '适合孕14周以上、经医生许可的准妈妈，练习骨盆底、呼吸与放松。',
  },
  {
    ...group,
    name: '会员社区练习',
    picture: 'community',
    price: 0,
    labels: ['自主练习'],
    coaches: [0, 1, 2],
    introduction: '教练在场陪练，不带口令。仅限持课程卡的会员参加。',
  },
]

/**
 * The place of a course in the list carries no id, and the coaches are given by index, so
 * reordering the coaches would change who teaches here.
 */
export const onlineCourses: [Course, ...Course[]] = [
  {
    ...small,
    name: '线上流瑜伽小班',
    picture: 'online-flow',
    labels: ['小班直播', '实时纠正'],
    level: 1,
    coaches: [0],
    introduction: '最多十二人，教练能看到每一位学员并实时调整。请把手机放在能拍到全身的位置。',
  },
  {
    ...small,
    name: '线上睡前修复',
    picture: 'online-sleep',
    price: 3950,
    strength: 0,
    labels: ['小班直播', '助眠'],
    coaches: [1],
    introduction: '一条毯子、两个抱枕，在家完成睡前的放松练习。',
  },
  {
    ...small,
    name: '线上腹部核心',
    picture: 'online-core',
    strength: 2,
    labels: ['小班直播', '燃脂'],
    level: 2,
    coaches: [2],
    introduction: '短时高效的核心组合，中间有两次喝水时间。',
  },
]

/** A company's own class: others see it, but can't book it. */
export const enterpriseCourse: Course = {
  name: '星桥科技专场',
  picture: 'enterprise',
  type: 3,
  price: 0,
  strength: 1,
  labels: ['企业课'],
  coaches: [4],
  introduction: '为星桥科技员工安排的肩颈与腰背放松课。',
}
