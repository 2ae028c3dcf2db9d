import type { Subject } from '../../../media/library.ts'

/** A course of several lessons. */
export interface SystemRow {
  name: string
  /** Position among the difficulties. */
  level: 0 | 1 | 2 | 3
  /** Cents; VIP members have the courses marked `vip` for nothing, and what has neither is free. */
  price?: number
  vip?: true
  /** For which a bought course lasts; without them it has no end. */
  days?: number
  /** The first lessons that everybody may try. */
  trials?: number
  plays: number
  tags: string[]
  coaches: number[]
  subject: Subject
  lessons: string[]
}

export const systemRows: SystemRow[] = [
  {
    name: '零基础瑜伽七天入门',
    level: 0,
    plays: 61200,
    tags: ['零基础', '呼吸', '基础体式'],
    coaches: [1],
    subject: 'woman',
    lessons: [
      '认识呼吸',
      '山式与站立',
      '猫牛式与脊柱',
      '下犬式详解',
      '战士系列',
      '平衡初体验',
      '第一套拜日式',
    ],
  },
  {
    name: '脊柱养护系统课',
    level: 1,
    price: 9900,
    trials: 1,
    plays: 43800,
    tags: ['理疗', '肩颈', '腰背'],
    coaches: [3, 2],
    subject: 'man',
    lessons: ['找到中立位', '放松颈椎', '打开胸椎', '稳定腰椎', '骨盆与髋', '每日养护序列'],
  },
  {
    name: '普拉提核心营',
    level: 1,
    price: 12900,
    days: 365,
    trials: 1,
    plays: 28900,
    tags: ['普拉提', '核心', '塑形'],
    coaches: [5],
    subject: 'close-up',
    lessons: ['横向呼吸', '唤醒深层核心', '卷动与控制', '侧链力量', '完整垫上序列'],
  },
  {
    name: '孕产瑜伽全周期',
    level: 0,
    price: 19900,
    days: 365,
    trials: 1,
    plays: 17300,
    tags: ['孕产', '盆底肌'],
    coaches: [6],
    subject: 'pair',
    lessons: ['孕早期：安稳', '孕中期：力量', '孕晚期：呼吸', '产后修复'],
  },
  {
    name: '体式正位精讲',
    level: 2,
    vip: true,
    trials: 1,
    plays: 35600,
    tags: ['正位', '辅具'],
    coaches: [1, 4],
    subject: 'group',
    lessons: ['根基与重心', '前屈', '扭转', '后弯', '倒置'],
  },
  {
    name: '哈他瑜伽师承课',
    level: 3,
    price: 29990,
    plays: 9400,
    tags: ['哈他', '调息', '传统'],
    coaches: [2],
    subject: 'meditation',
    lessons: ['传统体式', '调息法', '静坐'],
  },
]

export const purchaseNotes =
  '1. 课程为数字内容，购买后不支持退款。\n2. 完成一节后，下一节自动解锁，有效期内可反复练习。\n3. 如有伤病或处于孕期，请先咨询医生。'

export const lessonNote = (name: string) =>
  `<h3>本节要点</h3><p>练习“${name}”时，先让呼吸平稳下来，再进入动作。</p><ul><li>吸气延展，呼气深入。</li><li>关节处不应有刺痛，出现时请退回一步。</li><li>结束后平躺一分钟，感受身体的变化。</li></ul>`
