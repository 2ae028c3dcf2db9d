/*
 * Supplies the tags for rating a class and made-up comments on coaches. The comments follow from
 * the coach's id by arithmetic, so a coach has the same ones on every call: id 3 gets eight,
 * numbered 300 to 307.
 */
import type { CommentTag } from '../../../src/api/CourseCommentApi.ts'

const tags: [score: number, names: string[]][] = [
  [5, ['口令清晰', '耐心细致', '氛围超棒', '手法专业', '收获满满']],
  [4, ['讲解清楚', '准时开课', '强度合适', '亲切友好']],
  [3, ['节奏一般', '互动较少', '强度偏低']],
  [2, ['讲解不清', '纠正太少', '迟到早退']],
  [1, ['态度冷淡', '内容不符', '体验很差']],
]

/**
 * Score 4 and index 2 give id 42; more than ten names under one score would run into the next
 * score's ids.
 */
export const commentTags: CommentTag[] = tags.flatMap(([match_score, names]) =>
  names.map((name, index) => ({ id: match_score * 10 + index, name, match_score })),
)

/**
 * Ten writers against nine texts: a coach has at most 13 comments, so names and texts recur but
 * never the same pair.
 */
const writers = ['青禾', '阿柚', '小鹿慢慢', '木子', '晚风', '南南', '一颗栗子', '时安', '林深', '十七']

const texts = [
  '老师会走到每个人身边调整，下课后肩膀轻了很多。',
  '口令很舒服，跟着呼吸就不会乱。',
  '第一次上课有点紧张，老师一直照顾到我，会继续来的。',
  '强度刚刚好，出了一身汗，晚上睡得特别香。',
  '环境安静，垫子也干净，推荐给上班族。',
  '讲解体式的原理很清楚，终于知道下犬式为什么总是累手腕了。',
  '结束时的颂钵太治愈了，差点睡着。',
  '每周固定来两次，体态明显变好了。',
  '课堂编排每次都不一样，不会觉得枯燥。',
]

/** What members outside the demo said about a coach; days ago. */
export const commentsOn = (coachId: number) =>
  Array.from({ length: 5 + ((coachId * 7) % 9) }, (_, index) => ({
    id: coachId * 100 + index,
    writer: writers[(coachId * 3 + index) % writers.length]!,
    text: texts[(coachId * 2 + index) % texts.length]!,
    daysAgo: 2 + index * 4 + coachId,
  }))
