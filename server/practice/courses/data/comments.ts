/**
 * Holds the comments that the demo begins with, and two helpers for their authors. A row is one
 * comment on a lesson with its replies nested in it; times are given as hours before the start, so
 * the rows never grow old.
 */
export interface Author {
  nickname: string
  /** A path in the object store. */
  avatar: string
  isAdmin?: true
}

interface Written {
  author: Author
  content: string
}

export const by = (nickname: string, face: number): Author => ({ nickname, avatar: `avatar/${face}.jpg` })
/**
 * Having the key `isAdmin` at all is what marks the studio's answers, so other authors must leave
 * it out.
 */
export const admin: Author = { nickname: 'Lumora', avatar: '', isAdmin: true }

/**
 * The order matters: ids are given in turn to each row and then its replies, so a row put in
 * between shifts those after it.
 */
export const commentRows: (Written & {
  lessonId: number
  hoursAgo: number
  praises: number
  replies?: Written[]
})[] = [
  {
    lessonId: 101001,
    hoursAgo: 80,
    praises: 23,
    author: by('晚风', 5),
    content: '第一次知道呼吸也要学。吸气时肚子总是鼓不起来，有什么办法吗？',
    replies: [
      { author: admin, content: '可以先躺下来，把一本书放在小腹上，看着它随呼吸起落。' },
      { author: by('阿禾', 9), content: '我也是，练到第三天就找到感觉了。' },
      { author: by('晚风', 5), content: '试了放书的办法，真的有用，谢谢！' },
    ],
  },
  {
    lessonId: 101001,
    hoursAgo: 30,
    praises: 8,
    author: by('小鹿', 14),
    content: '老师的口令很清楚，不看屏幕也跟得上。',
  },
  { lessonId: 101001, hoursAgo: 5, praises: 0, author: by('Momo', 7), content: '第一天打卡，明早继续。' },
  {
    lessonId: 101002,
    hoursAgo: 50,
    praises: 6,
    author: by('阿禾', 9),
    content: '原来站着也这么有讲究，脚底一下就稳了。',
  },
  {
    lessonId: 102001,
    hoursAgo: 200,
    praises: 15,
    author: by('青柠', 11),
    content: '腰椎间盘有点突出，这套课可以练吗？',
    replies: [{ author: admin, content: '急性期请先休息并咨询医生；恢复期可以从前两节开始，以不痛为准。' }],
  },
]
