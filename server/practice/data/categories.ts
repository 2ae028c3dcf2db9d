/** A top category: its name, its icon, and the ids of the courses in each of its sub-categories. */
export type CategoryRow = [name: string, icon: string, sections: Record<string, number[]>]

export const followCategories: CategoryRow[] = [
  ['晨间唤醒', 'sun-horizon', { 温和开启: [201, 202], 拜日串联: [204, 212], 活力流动: [203, 209] }],
  [
    '体态调整',
    'person-simple-tai-chi',
    { 肩颈舒展: [202, 208, 211], 脊柱灵活: [201, 204, 208, 206], 骨盆与髋: [207, 205, 210] },
  ],
  ['减脂塑形', 'fire-simple', { 核心燃脂: [203, 212], 臀腿线条: [205], 上肢力量: [209, 211] }],
  ['舒缓修复', 'leaf', { 睡前放松: [206, 207], 女性呵护: [210] }],
]

export const systemCategories: CategoryRow[] = [
  ['零基础入门', 'plant', { 第一次上垫: [101], 打好基础: [105, 103] }],
  ['理疗康复', 'first-aid-kit', { 脊柱养护: [102], 孕产修复: [104, 103] }],
  ['体式精进', 'barbell', { 正位精讲: [105], 传统哈他: [106] }],
]
