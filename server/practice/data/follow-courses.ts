/** The labels of difficulty, in the order of their tabs. */
export const difficulties = ['入门', '初级', '进阶', '强化'] as const

/**
 * Films of a class, to be followed at home: name, position of its difficulty, minutes, whether only VIP members
 * may, how often it was practised, days since it came out, and tags.
 */
type FollowRow = [
  name: string,
  difficulty: 0 | 1 | 2 | 3,
  minutes: number,
  vip: boolean,
  plays: number,
  age: number,
  tags: string[],
]

export const followRows: FollowRow[] = [
  ['清晨十分钟唤醒', 0, 10, false, 38600, 1, ['晨练', '全身舒展']],
  ['久坐族的肩颈松解', 0, 15, false, 52100, 90, ['肩颈', '办公室', '零器械']],
  ['流动的核心力量', 2, 25, true, 18700, 3, ['核心', '燃脂']],
  ['拜日式完整跟练', 1, 20, false, 41300, 160, ['流瑜伽', '基础串联']],
  ['臀腿塑形二十分钟', 1, 20, true, 29400, 5, ['塑形', '臀腿']],
  ['睡前全身拉伸', 0, 18, false, 47800, 120, ['助眠', '拉伸', '放松']],
  ['打开髋部的阴瑜伽', 1, 35, true, 15900, 45, ['阴瑜伽', '髋部']],
  ['后弯与心的敞开', 2, 40, true, 9800, 60, ['后弯', '胸椎灵活']],
  ['手臂平衡专项', 3, 30, true, 7600, 75, ['手臂平衡', '力量']],
  ['经期温柔修复', 0, 22, false, 22400, 200, ['修复', '女性']],
  ['倒立入门准备', 2, 28, true, 11200, 30, ['倒立', '肩背力量']],
  ['阿斯汤加半序列', 3, 45, true, 8300, 210, ['阿斯汤加', '体能']],
]

/** Several courses that build on each other: name and how many. */
export const seriesRows: [name: string, courses: number][] = [
  ['21天柔软脊柱计划', 21],
  ['产后核心重建', 12],
  ['体态矫正：告别圆肩', 10],
  ['从零到一字马', 16],
]
