import type { VideoListQuery } from '@/api/VideoApi'
import {
  categoryList,
  coachList,
  freeList,
  genreList,
  positions,
  showStaff,
  watchable,
  wholeTag,
  yearData,
  type FilterSource,
} from './filters'

/** How one list of videos differs from the others. */
export interface ListKind {
  /** The groups of its panel, by their headings. One filter of them all is chosen at a time. */
  groups?: Record<string, FilterSource>
  /** Groups that not everybody sees, each with the question that decides it. */
  showsIf?: Record<string, () => Promise<boolean>>
  /**
   * The filter that it opens with. `named`: the one that the address names, else the first, else none. `first`: the
   * first, and without one there is nothing to list.
   */
  opensWith?: 'named' | 'first'
  /** What every question carries; undefined: there is nothing to list. */
  scope?: () => VideoListQuery | Promise<VideoListQuery | undefined>
  /** Stands in the bar of a list without filters. */
  heading?: string
  /** The sorts stand in the panel too, and have shorter names in the bar. */
  sortsInPanel?: boolean
  /** The panel begins with a line that closes it. */
  closesAtTop?: boolean
  /** A refusal means that the member may not watch this category. */
  locks?: boolean
  /** A tap on the filter that is chosen already asks for the first page again. */
  reloadsAtSameChoice?: boolean
  reloadsAtReturn?: boolean
}

export const listKinds = {
  genre: { groups: { 流派: genreList }, opensWith: 'named' },
  coach: { groups: { 瑜伽教练: coachList }, opensWith: 'named', reloadsAtSameChoice: true },
  category: {
    groups: { 分类练习: positions },
    opensWith: 'named',
    scope: () => ({ is_free: 0 }),
    closesAtTop: true,
  },
  novice: { groups: { 初学者中心: () => watchable('novice') }, opensWith: 'first', locks: true },
  playback: { groups: { 直播回放: () => watchable('playback') }, opensWith: 'first', locks: true },
  work: { heading: '教练培训', scope: () => wholeTag('work') },
  free: {
    groups: { 流派: genreList, 教练: coachList, Torvik健身推荐: () => categoryList('recommend') },
    scope: () => ({ is_free: 1 }),
    reloadsAtSameChoice: true,
    reloadsAtReturn: true,
  },
  all: {
    groups: {
      流派: genreList,
      教练: coachList,
      年份: yearData,
      全部: freeList,
      专区: () => categoryList('staff'),
    },
    showsIf: { 专区: showStaff },
    sortsInPanel: true,
    reloadsAtSameChoice: true,
  },
} satisfies Record<string, ListKind>

export const sorts = [
  { value: 1, inBar: '时间排序', short: '按时间', inPanel: '最新' },
  { value: 2, inBar: '热度排序', short: '按热度', inPanel: '最热' },
] as const
export type Sort = (typeof sorts)[number]['value']
