/*
 * Holds the recorded classes of the demo and the lists they are sorted by. Genres, positions and
 * compartments are numbered lists whose names also serve as types, so a series can only use names
 * that exist. Shelves and compartments share one range of ids, because a search accepts either;
 * steps of ten leave room for nine compartments on a shelf. Classes are numbered across the
 * series: the first holds 1 to 4, the second starts at 5, so a class added in the middle shifts
 * all that follow.
 */
import type { VideoSubject, VideoTagName } from '../../../../src/api/records/videos.ts'
import type { FilmName, Subject } from '../../../media/library.ts'

/**
 * Ids count up from first: numbered(11, ...) with two names gives 11 and 12. Name keeps the exact
 * texts instead of widening to string, which is what lets the types of VideoSeries be derived from
 * these lists.
 */
const numbered = <const Name extends string>(first: number, names: Name[]) =>
  names.map((name, index) => ({ id: first + index, name }) satisfies VideoSubject)

/**
 * An id is a place in this list, so add new genres at the end; one inserted earlier would renumber
 * those after it, and a saved filter would then mean another genre.
 */
export const genres = numbered(1, [
  '哈他瑜伽',
  '流瑜伽',
  '阴瑜伽',
  '理疗瑜伽',
  '普拉提',
  '空中瑜伽',
  '孕产瑜伽',
])
/**
 * These ids start from 1 as well and so overlap with the genres'. That does no harm as long as
 * each id is looked up in its own list.
 */
export const positions = numbered(1, ['全身', '肩颈', '腰背', '核心', '髋腿'])

/** The shelves of the video site, each with its compartments. The staff's are closed to other members. */
export const tags = {
  novice: { id: 10, children: numbered(11, ['第一次上垫', '基础体式']) },
  playback: { id: 20, children: numbered(21, ['晨练直播', '晚间直播']) },
  work: { id: 30, children: numbered(31, ['教学法']) },
  recommend: { id: 40, children: numbered(41, ['办公室放松', '居家塑形']) },
  staff: { id: 50, children: numbered(51, ['门店内训']) },
} satisfies Record<VideoTagName, { id: number; children: VideoSubject[] }>

/** Classes that one coach has recorded on one theme. */
export interface VideoSeries {
  /**
   * Has to be the id of an entry in the coaches' data. The type is a plain number, so a wrong one
   * is not noticed when compiling.
   */
  coachId: number
  /**
   * Taken from the list above, so a misspelt genre fails to compile. Renaming a genre there means
   * renaming it in each series that uses it.
   */
  genre: (typeof genres)[number]['name']
  position: (typeof positions)[number]['name']
  /**
   * The compartment's name, not its id or its shelf. A series without one can still be found by
   * genre, position or coach, but no category_id leads to it.
   */
  category?: (typeof tags)[VideoTagName]['children'][number]['name']
  picture: Subject
  /**
   * One text for the whole series; the titles below are what tells its classes apart.
   */
  about: string
  /** A class that costs no points is free. */
  classes: [title: string, points: number, film: FilmName, daysAgo: number][]
}

/** The classes get their ids in this order, from 1. */
export const videoSeries: VideoSeries[] = [
  {
    coachId: 2,
    genre: '阴瑜伽',
    position: '髋腿',
    picture: 'meditation',
    about: '顺着四季练阴瑜伽。每个体式停留得久一些，把重量交给垫子，让紧了一天的髋和腿慢慢松开。',
    classes: [
      ['四季阴瑜伽 · 春日舒展', 0, 'flow', 1],
      ['四季阴瑜伽 · 夏夜静心', 10, 'class', 3],
      ['四季阴瑜伽 · 秋日深长呼吸', 10, 'stretch', 33],
      ['四季阴瑜伽 · 冬藏养护', 10, 'flow', 410],
    ],
  },
  {
    coachId: 1,
    genre: '流瑜伽',
    position: '全身',
    category: '晨练直播',
    picture: 'park',
    about: '一呼一吸，一个动作。从拜日式开始热身，再串起站立体式，让身体带着暖意开始新的一天。',
    classes: [
      ['晨间流动：拜日式十二轮', 0, 'class', 2],
      ['战士串联，站得更稳', 8, 'flow', 6],
      ['从下犬到平衡的流畅过渡', 8, 'stretch', 13],
      ['周末户外流瑜伽', 8, 'flow', 760],
    ],
  },
  {
    coachId: 5,
    genre: '理疗瑜伽',
    position: '肩颈',
    category: '办公室放松',
    picture: 'man',
    about: '为久坐的人准备。动作不大，不用换衣服，重点是找到肩胛骨的位置，让脖子不再替它们用力。',
    classes: [
      ['午休时的肩颈放松', 0, 'upright', 4],
      ['起身之前，先做三次深呼吸', 0, 'breathing', 9],
      ['肩颈理疗大师课：圆肩与头前引', 20, 'stretch', 16],
      ['手腕与前臂的日常养护', 6, 'class', 1130],
    ],
  },
  {
    coachId: 3,
    genre: '普拉提',
    position: '核心',
    category: '居家塑形',
    picture: 'woman',
    about: '先学会呼吸和骨盆中立，再谈力量。次数不多，每一次都做到位，第二天会知道练到了哪里。',
    classes: [
      ['普拉提小器械：弹力带入门', 12, 'flow', 5],
      ['唤醒深层核心', 0, 'class', 11],
      ['普拉提圈与腰腹线条', 12, 'stretch', 48],
      ['垫上经典动作精讲', 15, 'flow', 1500],
    ],
  },
  {
    coachId: 1,
    genre: '哈他瑜伽',
    position: '全身',
    category: '第一次上垫',
    picture: 'group',
    about: '不需要柔软，也不需要基础。从怎么站、怎么坐、怎么呼吸讲起，每一步都有可以退回的做法。',
    classes: [
      ['写给第一次练瑜伽的你', 0, 'flow', 7],
      ['山式：学会好好站着', 0, 'class', 21],
      ['瑜伽砖与伸展带怎么用', 0, 'stretch', 62],
    ],
  },
  {
    coachId: 2,
    genre: '哈他瑜伽',
    position: '腰背',
    category: '基础体式',
    picture: 'close-up',
    about: '一节课只讲一个体式：脚放在哪里，力从哪里来，常见的代偿又是什么样子。',
    classes: [
      ['三角式的五个要点', 5, 'class', 8],
      ['安全地进入前屈', 5, 'flow', 27],
      ['眼镜蛇式与后弯基础', 5, 'stretch', 3100],
    ],
  },
  {
    coachId: 4,
    genre: '空中瑜伽',
    position: '腰背',
    picture: 'studio',
    about: '借吊床的支撑给脊柱减压。这里先在地面上练好需要的力量和方向感，再到店里上吊床。',
    classes: [
      ['空中瑜伽的地面准备', 15, 'flow', 10],
      ['倒挂之前要知道的事', 15, 'class', 95],
    ],
  },
  {
    coachId: 6,
    genre: '孕产瑜伽',
    position: '髋腿',
    category: '晚间直播',
    picture: 'pair',
    about: '温和的呼吸与伸展，陪你度过孕期和产后。开始练习前，请先听取医生的意见。',
    classes: [
      ['孕期呼吸与放松', 0, 'stretch', 12],
      ['产后骨盆的温和修复', 10, 'flow', 130],
    ],
  },
  {
    coachId: 5,
    genre: '哈他瑜伽',
    position: '全身',
    category: '教学法',
    picture: 'group',
    about: '给正在带课和准备带课的人：怎样观察一个人的身体，怎样用最少的话让他做对。',
    classes: [
      ['口令的顺序与节奏', 30, 'stretch', 19],
      ['手法辅助的分寸', 30, 'flow', 200],
    ],
  },
  {
    coachId: 1,
    genre: '哈他瑜伽',
    position: '全身',
    category: '门店内训',
    picture: 'studio',
    about: '门店同事的必修课：从课前问询到课后回访，让每位会员都被好好接待。',
    classes: [['新会员的第一节课怎么带', 0, 'class', 14]],
  },
]

/** What members have written, and what the studio answered. */
export const demoComments: [name: string, content: string, reply?: string][] = [
  ['小禾', '口令很清楚，不用一直抬头看屏幕也能跟上。'],
  ['阿梨', '膝盖不太好，可以练这一节吗？', '可以的，跪姿时在膝下垫一条毯子；有刺痛就先停下来。'],
  ['Momo', '连着练了一周，晚上睡得踏实多了。'],
  ['山月', '节奏刚刚好，已经收藏了。', '谢谢喜欢，记得两侧练习的时间要一样长。'],
]
