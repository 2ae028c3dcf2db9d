interface ActivityRow {
  title: string
  /** 1 at a place, 2 an online open class, 3 an online training camp. */
  type: 1 | 2 | 3
  address?: string
  /** Days from today on which sign-up opens and closes, and the activity begins and ends. */
  signup: [from: number, to: number]
  held: [from: number, to: number]
}

export const activityRows: ActivityRow[] = [
  {
    title: '莫干山静修营：两天一夜，与山同息',
    type: 1,
    address: '浙江省湖州市莫干山后坞村',
    signup: [-6, 12],
    held: [16, 17],
  },
  { title: '清晨第一课：108遍拜日式', type: 2, signup: [-3, 5], held: [6, 6] },
  {
    title: '城市晨练 · 滨江草坪公益课',
    type: 1,
    address: '上海市徐汇滨江绿地',
    signup: [-10, 2],
    held: [3, 3],
  },
  { title: '二十一天早起打卡营', type: 3, signup: [4, 14], held: [15, 36] },
]
