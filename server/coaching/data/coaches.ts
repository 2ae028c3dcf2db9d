/**
 * Holds the demo's teachers: a fixed list, and `residentOf`, which works out further ones from a
 * studio's id and a turn. Nothing is random or stored, so equal arguments give an equal coach each
 * time. The ids of residents follow on from the length of the list, so a coach added to it shifts
 * them all.
 */
export interface Coach {
  id: number
  name: string
  score: number
  years: string
  direction: string
  /** HTML. */
  description: string
}

/** The first is the demo's own coach. */
export const coaches: [Coach, ...Coach[]] = [
  {
    id: 1,
    name: '周以宁',
    score: 4.9,
    years: '9年',
    direction: '流瑜伽、体式正位',
    description:
      '<p>全美瑜伽联盟 E-RYT 500 认证导师，九年教学经验。</p><p>课堂节奏清晰，口令细致，擅长用简单的辅具帮助学员找到稳定的体式。她相信练习不在于做到多深，而在于每一次呼吸都知道自己在哪里。</p><p><strong>擅长：</strong>流瑜伽、体式正位、手倒立入门</p><p><strong>认证：</strong>E-RYT 500、孕产瑜伽 85 小时、普拉提垫上全级别</p>',
  },
  {
    id: 2,
    name: '陆清和',
    score: 4.8,
    years: '12年',
    direction: '阴瑜伽、冥想',
    description:
      '<p>阴瑜伽与正念冥想导师，曾在清迈和里希凯诗学习。</p><p>她的课安静而有力量，适合长期伏案、睡眠浅的朋友。</p>',
  },
  {
    id: 3,
    name: '沈若溪',
    score: 4.9,
    years: '6年',
    direction: '普拉提、核心训练',
    description:
      '<p>运动康复专业毕业，普拉提全器械认证教练。</p><p>课前会了解每位学员的旧伤，并给出可以带回家的小练习。</p>',
  },
  {
    id: 4,
    name: '顾南星',
    score: 4.7,
    years: '5年',
    direction: '空中瑜伽、舞韵瑜伽',
    description: '<p>舞蹈出身，把编排和音乐带进瑜伽课。笑声最多的课堂通常是她的。</p>',
  },
  {
    id: 5,
    name: '许知远',
    score: 4.8,
    years: '8年',
    direction: '肩颈理疗、脊柱养护',
    description:
      '<p>理疗瑜伽导师，中医推拿师。</p><p>专注肩颈、腰背的长期不适，动作不多，但每一个都有用。</p>',
  },
  {
    id: 6,
    name: '江晚舟',
    score: 0,
    years: '',
    direction: '',
    description: '<p>孕产瑜伽导师，两个孩子的妈妈。陪伴过三百多位准妈妈安心度过孕期。</p>',
  },
]

/**
 * Five and seven share no factor, so a full name comes back only after 35 residents.
 */
const familyNames = ['林', '苏', '叶', '温', '程']
const givenNames = ['疏桐', '念禾', '青岚', '予安', '望舒', '听澜', '明夏']
const residents = 3

/** A studio's own teachers take turns with the classes whose coach teaches elsewhere at that hour. */
export function residentOf(hallId: number, turn: number): Coach {
  // Each studio has a block of three numbers. Studio 2 at turn 4 gives 3 + 1 = 4, hence id 11
  // after the six coaches above. Studio ids must start at 1 and turns at 0, or the number could
  // turn negative and find no name.
  const number = (hallId - 1) * residents + (turn % residents)
  return {
    id: coaches.length + 1 + number,
    name: `${familyNames[number % familyNames.length]}${givenNames[number % givenNames.length]}`,
    score: 4.8,
    years: '7年',
    direction: '哈他瑜伽、流瑜伽',
    description: '<p>驻馆导师，熟悉馆里的每一门课，也记得常来的每一位学员。</p>',
  }
}
