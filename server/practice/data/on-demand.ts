/** Courses of several lessons: name, lessons, difficulty, and whether they are free. */
type SystemRow = [name: string, lessons: number, difficulty: string, free: boolean]

export const systemRows: SystemRow[] = [
  ['零基础瑜伽二十一天', 21, '入门', true],
  ['脊柱养护系统课', 16, '初级', false],
  ['普拉提核心营', 12, '初级', false],
  ['孕产瑜伽全周期', 24, '入门', false],
  ['体式正位一百讲', 100, '进阶', false],
  ['哈他瑜伽师承课', 36, '强化', false],
]

/** Recorded classes of the studios: title and how often they were watched. */
export const videoRows: [title: string, plays: number][] = [
  ['陆清和 · 阴瑜伽四季系列', 48200],
  ['周以宁 · 流瑜伽编排课', 39700],
  ['许知远 · 肩颈理疗大师课', 35100],
  ['顾南星 · 空中瑜伽基础', 22900],
  ['沈若溪 · 普拉提小器械', 19400],
  ['江晚舟 · 孕期呼吸与放松', 12600],
]
