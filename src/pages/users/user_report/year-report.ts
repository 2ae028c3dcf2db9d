/*
 * Gathers a member's year from two services and words it as paragraphs. `askYearReport` merges
 * both answers, `hasPractised` tells whether there is a year to describe, and `yearParagraphs`
 * builds the text, leaving out course and studio lines that have nothing to say. Each paragraph
 * also carries its room on the poster, so wording and layout are kept together here.
 */
import { disciplineApi, type PracticeYear } from '@/api/DisciplineApi'
import { memberApi, type MemberYearData } from '@/api/MemberApi'
import type { Paragraph, Piece } from './letter'

export type YearReport = MemberYearData & PracticeYear

/**
 * Doubles as a filter: a count whose key has no name here, such as `total_count`, gets no course
 * line.
 */
const courseTypeNames: Record<string, string> = {
  follow_count: '跟练课',
  group_count: '场馆团课',
  little_count: '线上小班课',
  meditation_count: '冥想',
  private_count: '私教课',
  record_count: '录播课',
  system_count: '系统课',
}

/** The studios tell one half of the year, the practice log the other. */
export async function askYearReport(): Promise<YearReport> {
  const year = await memberApi.getMemberYearData()
  // Where both answers have a field of the same name, the practice log's wins. If either request
  // fails, there is no report at all.
  return { ...year, ...(await disciplineApi.setReport()) }
}

/**
 * A missing total becomes NaN and so counts as no practice.
 */
export const hasPractised = (report: YearReport) => Number(report.reportCounts?.total_count) > 0

/** A paragraph with the room that it gets on the poster: its lines, and the gap below. */
export interface YearParagraph {
  words: Paragraph
  /**
   * Set by hand for the year's texts, not measured. The tops of all later texts build on it, so a
   * change of wording may need a new count here.
   */
  line: number
  space?: number
}

const large = (count?: number): Piece => ({ text: String(count ?? 0), blod: true, isNum: true })
/**
 * Without `isNum`, even a number such as the longest streak is marked but not set large.
 */
const marked = (value: string | number): Piece => ({ text: String(value), blod: true })
const sentence = (...parts: (string | Piece)[]) =>
  parts.map((part) => (typeof part === 'string' ? { text: part } : part))

/** One line for each kind of course that was practised, in the server's order. */
function courseLines({ reportCounts }: YearReport): YearParagraph[] {
  // `Object.entries` keeps the order in which the server sent these keys, and no sorting follows.
  const coursekeys = Object.entries(reportCounts ?? {})
    .map(([key, class_count]) => ({ course_name: courseTypeNames[key] ?? '', class_count }))
    .filter(({ course_name, class_count }) => course_name && class_count > 0)
  return coursekeys.map(({ course_name, class_count }, index) => ({
    words: sentence(index ? '' : '其中', course_name, large(class_count), '节'),
    line: 1,
    space: index === coursekeys.length - 1 ? 12 : 6,
  }))
}

function studioSentence({ hall_data, offline_hall, online_hall }: YearReport): YearParagraph[] {
  const hall = hall_data?.[0]
  // Only the first hall is named, and only after classes on site; online practice alone yields no
  // sentence. The empty array lets the caller spread the result without a check.
  if (!hall || !Number(offline_hall?.class_count)) return []
  const studio = marked(`${hall.organization ?? ''}·${hall.hall_name ?? ''}`)
  const isOnlineToo = Number(online_hall?.class_count) > 0
  const ending = isOnlineToo ? '，而线上云端课堂是你随时可栖的流动空间。' : '。'
  // The longer ending about the online classes needs a third line.
  return [{ words: sentence(studio, ` 店成为你最熟悉的能量场${ending}`), line: isOnlineToo ? 3 : 2 }]
}

/** The year of a member who practised. */
export function yearParagraphs(report: YearReport): YearParagraph[] {
  const { reportCounts, coach_report, streaks, summary } = report
  return [
    {
      words:
        '时光的胶片缓缓倒映，每一格都藏着2025年你与Lumora瑜伽共同生长的痕迹。在“探索瑜伽·Selva生活”的道路上，每一次呼吸的深入、每一次体式的舒展，都让内在的光芒更明亮一分。现在，让我们轻轻展开这份属于你的年度练习画卷。',
      line: 6,
    },
    {
      words: sentence(
        '这一年，你用',
        large(reportCounts?.total_count),
        '次专注的抵达，在瑜伽垫上浇灌时间的礼物。',
      ),
      line: 2,
    },
    ...courseLines(report),
    ...studioSentence(report),
    {
      words: sentence(
        '我们看见，你格外偏爱',
        marked(coach_report?.course_name ?? ''),
        '课程——那或许是你与自己对话最舒服的频率。',
      ),
      line: 3,
    },
    {
      words: sentence(
        '这一年，你最长连续练习 ',
        marked(streaks?.longest_streak ?? 0),
        ' 天，累计练习 ',
        marked(summary?.practice_days ?? 0),
        ' 天，累计练习 ',
        marked(summary?.total_minutes_practiced ?? 0),
        ' 分钟，给自己说一声“真棒”吧！垫上的每寸光阴，都映照着你认真生活的模样。',
      ),
      line: 4,
    },
    {
      words:
        '那些流动的汗水、平静的呼吸，已悄然汇成你生活中温暖而坚定的底色。新的一年，愿我们继续在瑜伽的律动中彼此映照，让身体更轻盈，让日子更有光。',
      line: 4,
    },
    { words: '2026，期待与你继续同频呼吸，见证更多身心悄然绽放的风景。', line: 2 },
  ]
}

/** To a member who didn't. */
export const invitation = [
  '时光的画卷轻轻展开，2025年这一页，似乎还留着一片温柔的留白。我们知道，生活有时如流云般匆忙，但每一片云朵都有它自己的方向。感谢你让“Lumora”停留在你的世界一隅，这份安静的陪伴，本身也是一段缘分的映照。',
  '这一年，垫上或许尚未印下你的练习足迹，但“探索瑜伽·Selva生活”的种子，早已在相遇那一刻悄悄播下。那些未被记录的时光，或许正为你积蓄着属于自己的节奏。瑜伽的大门从未关闭，它始终是一种温柔的邀请——邀请你在任何准备好的时刻，回到呼吸，回到当下，聆听身体的第一声问候。',
  '全新的2026年，将是一卷崭新的画布。无论你何时提笔，这里都有适合你的节奏、照亮你的课程，和一片静候你绽放的空间。期待在未来的某一刻，与你一同呼吸、伸展，共同Selva出属于你身心健康的第一笔浓墨重彩。',
]
