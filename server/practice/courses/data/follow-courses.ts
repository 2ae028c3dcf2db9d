import type { FilmName, Subject } from '../../../media/library.ts'

/** The labels of difficulty, in the order of their tabs. */
export const difficulties = ['入门', '初级', '进阶', '强化'] as const

/**
 * Films of a class, to be followed at home: name, position of its difficulty, film, whether only VIP members may,
 * how often it was practised, days since it came out, tags, and what its cover shows.
 */
export type FollowRow = [
  name: string,
  level: 0 | 1 | 2 | 3,
  film: FilmName,
  vip: boolean,
  plays: number,
  age: number,
  tags: string[],
  subject: Subject,
]

export const followRows: FollowRow[] = [
  ['清晨唤醒', 0, 'flow', false, 38600, 1, ['晨练', '全身舒展'], 'woman'],
  ['久坐族的肩颈松解', 0, 'class', false, 52100, 90, ['肩颈', '办公室', '零器械'], 'man'],
  ['流动的核心力量', 2, 'flow', true, 18700, 3, ['核心', '燃脂'], 'woman'],
  ['拜日式完整跟练', 1, 'flow', false, 41300, 160, ['流瑜伽', '基础串联'], 'group'],
  ['臀腿塑形', 1, 'stretch', true, 29400, 5, ['塑形', '臀腿'], 'woman'],
  ['睡前全身拉伸', 0, 'stretch', false, 47800, 120, ['助眠', '拉伸', '放松'], 'close-up'],
  ['打开髋部的阴瑜伽', 1, 'stretch', true, 15900, 45, ['阴瑜伽', '髋部'], 'woman'],
  ['后弯与心的敞开', 2, 'stretch', true, 9800, 60, ['后弯', '胸椎灵活'], 'pair'],
  ['手臂平衡专项', 3, 'flow', true, 7600, 75, ['手臂平衡', '力量'], 'man'],
  ['经期温柔修复', 0, 'class', false, 22400, 200, ['修复', '女性'], 'meditation'],
  ['倒立入门准备', 2, 'flow', true, 11200, 30, ['倒立', '肩背力量'], 'woman'],
  ['阿斯汤加半序列', 3, 'stretch', true, 8300, 210, ['阿斯汤加', '体能'], 'group'],
]

/** The longer films have sections: their names, and the share of the film at which each ends. */
export const sectionRows: [name: string, end: number][] = [
  ['调息与热身', 0.2],
  ['站立序列', 0.5],
  ['垫上伸展', 0.8],
  ['放松', 1],
]

export const introductions = [
  {
    title: '课程介绍',
    content: '跟着老师的口令，把注意力放回呼吸。\n动作不求到位，只求每一次都稳定、舒展。',
  },
  { title: '适合人群', content: '久坐、缺少运动的人\n想在家保持练习节奏的人' },
  { title: '练习建议', content: '饭后一小时再练习，准备好瑜伽垫。\n有伤病或处于孕期，请先咨询医生。' },
]

/** Several courses that build on each other. */
export const seriesRows: {
  name: string
  vip: boolean
  subject: Subject
  courses: number[]
  content: string
}[] = [
  {
    name: '21天柔软脊柱计划',
    vip: false,
    subject: 'woman',
    courses: [201, 202, 204, 206, 210],
    content: '五节课轮流练习二十一天，从颈椎到骶骨，让脊柱一节一节找回它本来的灵活。',
  },
  {
    name: '产后核心重建',
    vip: true,
    subject: 'pair',
    courses: [210, 203, 205],
    content: '从呼吸与盆底开始，循序渐进地唤醒深层核心。',
  },
  {
    name: '体态矫正：告别圆肩',
    vip: false,
    subject: 'man',
    courses: [202, 206, 208],
    content: '松开紧张的胸肩，练强无力的后背，站得挺拔而不费力。',
  },
  {
    name: '从零到一字马',
    vip: true,
    subject: 'group',
    courses: [204, 205, 207, 212],
    content: '髋部与腿后侧的系统练习。不靠硬压，靠耐心。',
  },
]
