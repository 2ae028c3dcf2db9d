/*
 * Holds the works that the demo registrations hand in, as rows without ids or dates.
 * `demoRegistrations` adds those, numbering guests and works by position, so moving a row changes
 * the ids of the ones behind it.
 */
import { filmOf, pictureOf, soundOf } from '../../media/library.ts'
import type { Work } from '../registration.ts'

/**
 * `category` is an index into the plan's `categories`: in activity 12, 0 is 摄影, 1 is 文字 and 2 is
 * 影音. Activity 6 has none, so its rows leave it out.
 */
type WorkRow = Pick<Work, 'title' | 'type' | 'content' | 'category' | 'otherVotes'>

/**
 * The text goes in as it stands and has to be valid HTML already.
 */
const article = (...paragraphs: string[]) => paragraphs.map((text) => `<p>${text}</p>`).join('')
/**
 * Counting from 61 keeps these apart from the clock-in pictures of the same subject, which use 1
 * to 6.
 */
const photos = (...numbers: number[]) => numbers.map((number) => pictureOf('woman', 60 + number))

export const ownWork: WorkRow = {
  title: '阳台上的四季',
  type: 'image',
  content: photos(1, 2, 3),
  category: 0,
}

/** Handed in by people who can't be logged in as. */
export const guestWorks: (WorkRow & {
  activityId: number
  author: string
  school?: string
  instructor?: string
})[] = [
  {
    activityId: 6,
    author: '何青禾',
    title: '第一次站稳树式',
    type: 'article',
    content: article(
      '练了四十天，我还是会在树式里晃。',
      '老师说，树本来就会晃。那天我不再和脚踝较劲，反而站住了十个呼吸。',
    ),
    otherVotes: 36,
  },
  {
    activityId: 6,
    author: '程一苇',
    title: '和妈妈一起上课',
    type: 'article',
    content: article('妈妈六十二岁，第一次做猫牛式的时候笑出了声。', '现在每个周六，是她催我出门。'),
    otherVotes: 21,
  },
  {
    activityId: 12,
    author: '叶知秋',
    school: '静安馆',
    instructor: '周以宁',
    title: '晨光里的战士',
    type: 'image',
    content: photos(4, 5),
    category: 0,
  },
  {
    activityId: 12,
    author: '唐小棠',
    school: '西湖馆',
    title: '湖边',
    type: 'image',
    content: photos(6),
    category: 0,
  },
  {
    activityId: 12,
    author: '宋闻溪',
    instructor: '陆清和',
    title: '冬天的阴瑜伽',
    type: 'article',
    content: article('暖气很足，窗外在下雨。', '一个体式停留五分钟，我才发现自己已经很久没有什么都不做了。'),
    category: 1,
  },
  {
    activityId: 12,
    author: '白鹭',
    school: '徐汇馆',
    title: '一分钟的呼吸',
    type: 'video',
    content: filmOf('breathing').url,
    category: 2,
  },
  {
    activityId: 12,
    author: '方屿',
    title: '睡前的钵声',
    type: 'audio',
    content: soundOf('bowl').url,
    category: 2,
  },
]
