/*
 * Holds the words and picture subjects from which the demo community is built. The rows of
 * `postRows` are used as they stand, while `doings` and `afterthoughts` are combined into older
 * posts, and `remarks` serve as comments. Order and length matter, since the code that reads these
 * lists picks by position: the second and fourth rows get extra attention there, and a number as
 * author must be a valid position among the neighbours.
 */
import type { DemoName } from '../../account/data/members.ts'
import type { Subject } from '../../media/library.ts'

/** Who wrote it (a demo member, or the position of a neighbour), the text, and what its pictures show. */
export type PostRow = [author: DemoName | number, text: string, pictures: Subject[]]

/** The latest first. */
export const postRows: PostRow[] = [
  [0, '六点半的湖边只有风和鸟。做完十二遍拜日式，太阳刚好出来。', ['park', 'landscape', 'close-up']],
  [
    'coach',
    '莫干山静修营圆满结束。\n两天里我们走路、喝茶、练习，话说得很少，觉睡得很好。谢谢每一位同行的人。',
    ['group', 'mist', 'tea', 'meditation', 'food', 'forest', 'pair', 'bowl', 'night'],
  ],
  [2, '练了一年，今天第一次在树式里闭上眼睛站稳了十个呼吸。', ['man']],
  [7, '练后的早餐，这周没有重样。', ['food', 'food', 'food', 'food']],
  ['plain', '第一次上阴瑜伽，原来安静地待着也需要练习。', ['meditation', 'candle']],
  [
    3,
    '新垫子到了！顺便把角落收拾成了练习区，再也没有借口偷懒。',
    ['props', 'plant', 'props', 'studio', 'tea', 'woman'],
  ],
  ['vip', '两百小时教培毕业啦。从学员到能站在垫子前面，用了整整三年。', ['certificate', 'group', 'medal']],
  [5, '五十二岁开始练，现在弯腰能摸到脚了。给还在犹豫的同龄人打个样。', ['man', 'man']],
  [1, '下雨天，哪儿也不去。一壶茶，二十分钟呼吸。', ['rain', 'tea', 'breath']],
  [4, '把先生也拉来上课了，他说比跑十公里还累。', ['pair']],
  [6, '', ['sea', 'landscape', 'park', 'forest', 'mist']],
  [8, '二十一天打卡完成，奖牌比想象中沉。', ['medal', 'woman']],
  [9, '写代码的肩颈终于有救了。每天十五分钟，第三周开始明显不一样。', ['man', 'props', 'plant']],
  ['plain', '周末的团课，窗外的光太好了。', ['studio', 'group', 'close-up', 'plant']],
  [10, '睡前点一支蜡烛，把今天放下。', ['candle']],
  [11, '产后第八个月，核心一点点回来了。不着急，慢慢来。', ['woman', 'close-up', 'woman']],
  ['coach', '战士二式小提示：前膝对准第二根脚趾，后脚外侧压实，肩膀离耳朵远一点。', ['woman', 'close-up']],
  ['vip', '颂钵课结束，整个人像被温水洗过一遍。', ['bowl', 'meditation']],
]

/** The older posts are put together from what somebody did and what they made of it. */
export const doings: [text: string, picture: Subject][] = [
  ['早起练了一节流瑜伽', 'park'],
  ['下班赶上了最后一节团课', 'group'],
  ['午休时静坐了十分钟', 'meditation'],
  ['今天的教室只有我到得最早', 'studio'],
  ['练完给自己做了顿轻食', 'food'],
  ['带着垫子去了山里', 'landscape'],
  ['用瑜伽砖慢慢开肩', 'props'],
  ['和朋友约了双人练习', 'pair'],
  ['课后留下来喝了杯茶', 'tea'],
  ['听着海浪做了身体扫描', 'sea'],
  ['在阳台的绿植旁边拉伸', 'plant'],
]

/**
 * Seven of these against eleven doings: the lengths share no factor, so a pair of sentences comes
 * back only after 77 posts.
 */
export const afterthoughts = [
  '心里安静了不少。',
  '又是被治愈的一天。',
  '身体比昨天松了一点点。',
  '坚持这件事，好像没那么难了。',
  '记录一下，明天继续。',
  '呼吸顺了，什么都顺了。',
  '今晚应该能睡个好觉。',
]

/**
 * There must be at least as many as there are neighbours, now twelve of each: every neighbour
 * takes a remark by their own position, and with fewer two would say the same under one post or
 * find none.
 */
export const remarks = [
  '太美了，看着就很放松',
  '一起坚持！',
  '这是哪家门店呀？',
  '状态真好，向你学习',
  '被种草了，明天就去约课',
  '慢慢来，比较快',
  '好喜欢这个光线',
  '同款垫子，握个手',
  '看完马上铺开了垫子',
  '下次带上我',
  '进步好大！',
  '收藏了，周末试试',
]
