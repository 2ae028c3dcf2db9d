/** A private course of the platform's catalogue. Each coach who offers it sets prices of their own. */
export interface PrivateCourse {
  id: number
  name: string
  picture: string
  minutes: number
  /** How many times its length it can be booked for; none: only as it is. */
  rates: number[]
  /** 0 to 2. */
  strength: number
  labels: string[]
  introduction: string
  /** Cents, and the least that a coach may ask; 0 until the platform has priced it. */
  price: number
}

const hourly = { minutes: 60, rates: [1, 1.5, 2], strength: 1 }

export const privateCourses: PrivateCourse[] = [
  {
    ...hourly,
    id: 1,
    name: '一对一体式正位',
    picture: 'morning-flow',
    labels: ['体式正位', '零基础'],
    introduction:
      '先评估站姿与关节活动度，再从山式、下犬式和战士式开始，一个一个找到适合你身体的位置。课后会留下三个可以每天练习的小动作，下次见面时一起检查。',
    price: 26000,
  },
  {
    ...hourly,
    id: 2,
    name: '肩颈腰背理疗',
    picture: 'shoulders',
    strength: 0,
    labels: ['理疗', '久坐人群'],
    introduction: '针对久坐带来的肩颈与腰背不适，用辅具松解紧张的部位，再唤醒该用力的肌肉。',
    price: 30000,
  },
  {
    ...hourly,
    id: 3,
    name: '核心塑形普拉提',
    picture: 'pilates',
    minutes: 45,
    strength: 2,
    labels: ['普拉提', '塑形'],
    introduction: '从呼吸和骨盆稳定入手，逐步加强腹部深层与臀腿力量。',
    price: 22000,
  },
  {
    ...hourly,
    id: 4,
    name: '助眠阴瑜伽',
    picture: 'yin',
    rates: [],
    strength: 0,
    labels: ['阴瑜伽', '助眠'],
    introduction: '长时间的停留配合呼吸引导，让神经系统在睡前安静下来。',
    price: 19900,
  },
  {
    ...hourly,
    id: 5,
    name: '孕产专属陪练',
    picture: 'prenatal',
    strength: 0,
    labels: ['孕产', '呼吸'],
    introduction:
      '按孕周或产后恢复的阶段安排内容，练习骨盆底、呼吸与放松。第一次上课前请先征得医生同意，并把最近一次产检的情况告诉教练，方便调整每个动作的幅度。',
    price: 32000,
  },
  {
    ...hourly,
    id: 6,
    name: '倒立专项突破',
    picture: 'ashtanga',
    strength: 2,
    labels: ['倒立', '进阶'],
    introduction: '从肩背力量到离墙平衡，在保护下完成头倒立与手倒立。',
    price: 0,
  },
]

/** What coaches can be good at. */
export const directions = [
  '流瑜伽',
  '体式正位',
  '阴瑜伽',
  '冥想',
  '普拉提',
  '核心训练',
  '空中瑜伽',
  '舞韵瑜伽',
  '肩颈理疗',
  '脊柱养护',
  '孕产瑜伽',
].map((name, index) => ({ id: index + 1, name }))
