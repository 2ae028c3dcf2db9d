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
