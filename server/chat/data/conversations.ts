/*
 * Supplies the talks that the demo's chats begin with: two between pairs of members and two for
 * groups. Each message carries its age in minutes instead of a date, so the talks look equally
 * recent whenever the demo starts. Within a talk the ages must fall from line to line, because a
 * smaller number is a later message.
 */
import { $TIM } from '../../../src/platform/chat/constants.ts'
import type { Content } from '../../../src/platform/chat/records.ts'
import type { DemoName } from '../../account/data/members.ts'
import { filmOf, pictureOf, shapes, soundOf } from '../../media/library.ts'

const { TYPES } = $TIM

/** So many minutes ago somebody said a text, or sent something else. */
export type Said = [minutesAgo: number, who: DemoName, what: string | Content]

/**
 * Minutes, unlike the milliseconds that the booking code counts in.
 */
const hour = 60
const day = 24 * hour

/**
 * Address and measures come from the same `shape`, so they can't drift apart. The one size is
 * listed twice, as both entries of `imageInfoArray`.
 */
function picture(...[subject, number, shape = 'landscape']: Parameters<typeof pictureOf>): Content {
  const [width, height] = shapes[shape]
  const size = { url: pictureOf(subject, number, shape), width, height }
  return { type: TYPES.MSG_IMAGE, payload: { imageInfoArray: [size, size] } }
}

const film = filmOf('breathing')
const video: Content = {
  type: TYPES.MSG_VIDEO,
  payload: {
    videoUrl: film.url,
    thumbUrl: pictureOf('woman', 0, 'wide'),
    thumbWidth: film.width,
    thumbHeight: film.height,
  },
}
const sound = soundOf('breath')
const voice: Content = { type: TYPES.MSG_AUDIO, payload: { url: sound.url, second: sound.seconds } }

/**
 * Both lists are read with a remainder and may have any length but zero: day 11 has index 10,
 * which is the first of ten poses again.
 */
const poses = ['下犬式', '战士二式', '树式', '桥式', '猫牛式', '三角式', '船式', '骆驼式', '鸽子式', '婴儿式']
const cheers = ['收到[太阳]', '我也练完了', '坚持住！', '今天我偷懒了[害羞]', '明早继续']

/** Three weeks of a pact between friends: more than one page of history. */
const dailyPractice = Array.from({ length: 21 }, (_, index): Said[] => [
  [(22 - index) * day, 'vip', `第 ${index + 1} 天打卡：${poses[index % poses.length]}`],
  [(22 - index) * day - 2, 'plain', cheers[index % cheers.length]!],
]).flat()

/** Oldest first. Everybody has read up to their own last words. */
export const pairs: { between: [DemoName, DemoName]; talk: Said[] }[] = [
  {
    between: ['plain', 'coach'],
    talk: [
      [26 * hour, 'plain', '周老师，我做下犬式时手腕总有点酸，是哪里不对吗？'],
      [26 * hour - 12, 'coach', '多半是重量都压在手腕上了。十指张开，虎口压实，把坐骨往后上方送。'],
      [26 * hour - 13, 'coach', video],
      [26 * hour - 14, 'coach', voice],
      [25 * hour, 'plain', '明白了，谢谢老师[合十]'],
    ],
  },
  {
    between: ['plain', 'vip'],
    talk: [
      ...dailyPractice,
      [50, 'plain', '21 天完成啦[大笑] 周末去公园练一次？'],
      [9, 'vip', picture('park', 3)],
      [8, 'vip', '就这片草地吧，周六早上八点[太阳]'],
    ],
  },
]

export const classTalk: Said[] = [
  [5 * hour, 'coach', '今晚练肩颈，请准备一条伸展带和两块瑜伽砖。'],
  [5 * hour - 1, 'coach', picture('props', 1)],
  [4 * hour, 'plain', '没有伸展带，用毛巾可以吗？'],
  [4 * hour - 3, 'coach', '可以的，长一点的就行[微笑]'],
  [2 * hour, 'vip', '准时到！'],
]

/**
 * The first line is 4320 minutes old, the reply 4316, so it came four minutes later.
 */
export const friendsTalk: Said[] = [
  [3 * day, 'plain', '以后约晨练就在这个群里说吧'],
  [3 * day - 4, 'vip', '好呀[花]'],
]
