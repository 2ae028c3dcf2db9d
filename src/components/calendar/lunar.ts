/** A day in the Chinese calendar. */
export interface LunarDay {
  /** "正月" and "廿五" */
  month: string
  day: string
  /** Each a stem and a branch: "甲辰". */
  cyclic: { year: string; month: string; day: string }
  animal: string
  /** Empty on a day that begins none. */
  term: string
  constellation: string
}

const inPairs = (text: string) => text.match(/../g)!

const stems = '甲乙丙丁戊己庚辛壬癸'
const branches = '子丑寅卯辰巳午未申酉戌亥'
const animals = '鼠牛虎兔龙蛇马羊猴鸡狗猪'
/** From the spring equinox on, one for each 15 degrees of the sun's way. */
const terms = inPairs(
  '春分清明谷雨立夏小满芒种夏至小暑大暑立秋处暑白露秋分寒露霜降立冬小雪大雪冬至小寒大寒立春雨水惊蛰',
)
const constellations = inPairs('白羊金牛双子巨蟹狮子处女天秤天蝎射手摩羯水瓶双鱼')

const dayLength = 86_400_000
const chinaAhead = 8 * 3600_000

const modulo = (value: number, cycle: number) => ((value % cycle) + cycle) % cycle
const cyclicName = (count: number) => stems[modulo(count, 10)]! + branches[modulo(count, 12)]!

/** Degrees that the sun has gone since the spring equinox of 1999, right to about a quarter of an hour. */
function sunAt(moment: number) {
  const days = (moment - Date.UTC(2000, 0, 1, 12)) / dayLength
  const anomaly = ((357.528 + 0.9856003 * days) * Math.PI) / 180
  return 280.46 + 0.9856474 * days + 1.915 * Math.sin(anomaly) + 0.02 * Math.sin(2 * anomaly)
}

function dayName(day: number) {
  if (day === 20 || day === 30) return day === 20 ? '二十' : '三十'
  return '初十廿'[Math.floor((day - 1) / 10)]! + '一二三四五六七八九十'[(day - 1) % 10]!
}

let chinese: Intl.DateTimeFormat | undefined

export function lunarOf(date: Date): LunarDay {
  chinese ??= new Intl.DateTimeFormat('zh-CN-u-ca-chinese', {
    year: 'numeric',
    month: 'long',
    day: 'numeric',
  })
  const parts = Object.fromEntries(chinese.formatToParts(date).map(({ type, value }) => [type, value]))
  // The year 4 began a cycle of sixty.
  const year = Number(parts.relatedYear) - 4

  const midnight = Date.UTC(date.getFullYear(), date.getMonth(), date.getDate())
  const termBefore = Math.floor(sunAt(midnight - chinaAhead) / 15)
  const term = Math.floor(sunAt(midnight - chinaAhead + dayLength) / 15)

  return {
    month: parts.month ?? '',
    day: dayName(parseInt(parts.day ?? '')),
    cyclic: {
      year: cyclicName(year),
      // Every other term begins a month. The 3 and the 17 are where the cycles stood when counting began.
      month: cyclicName(Math.floor((term + 1) / 2) + 3),
      day: cyclicName(midnight / dayLength + 17),
    },
    animal: animals[modulo(year, 12)]!,
    term: term === termBefore ? '' : terms[modulo(term, 24)]!,
    constellation: `${constellations[modulo(Math.floor(term / 2), 12)]}座`,
  }
}
