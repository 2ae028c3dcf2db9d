import { listOf } from '@/api/answers'
import type { VideoSubject, VideoTagName } from '@/api/records/videos'
import { videoApi, type VideoListQuery } from '@/api/VideoApi'
import { videoMemberApi } from '@/api/VideoMemberApi'

/** One thing to choose in the panel above a list, and what it adds to the list's question. */
export interface Filter {
  id: number | string
  name: string
  query: VideoListQuery
}

/** Asks for the filters of one group. */
export type FilterSource = () => Promise<Filter[] | undefined>

const filtersBy = (key: keyof VideoListQuery, subjects: VideoSubject[]): Filter[] =>
  subjects.map(({ id, name }) => ({ id, name, query: { [key]: id } }))

export const genres = async () => filtersBy('video_genre_id', listOf(await videoApi.getGenreList()))
export const coaches = async () => filtersBy('coach_id', listOf(await videoApi.getCoachList()))

export async function positions() {
  const tags = await videoApi.getTagsData({ position: true })
  return filtersBy('video_position_id', listOf(tags?.position))
}

/** The parts of a tag that the member may watch. Undefined when there is no such tag. */
export async function watchable(category_tag: VideoTagName) {
  const tag = (await videoApi.getTagsData({ category_tag }))?.categoryTag
  if (!tag?.id) return
  return filtersBy(
    'category_id',
    listOf(tag.children).filter(({ authorization }) => authorization),
  )
}

/** A whole tag, as a question of its own. Undefined when there is no such tag. */
export async function wholeTag(category_tag: VideoTagName): Promise<VideoListQuery | undefined> {
  const tag = (await videoApi.getTagsData({ category_tag }))?.categoryTag
  return tag ? { category_id: tag.id || undefined } : undefined
}

export const isStaff = async () => !!(await videoMemberApi.getMemberVideoInfo())?.categories?.length

/** This year and the seven before it, then all the rest. */
export async function years(): Promise<Filter[]> {
  const thisYear = new Date().getFullYear()
  const named = Array.from({ length: 8 }, (_, ago): Filter => {
    const year = thisYear - ago
    return { id: year, name: String(year), query: { year, year_operator: '=' } }
  })
  return [...named, { id: 'earlier', name: '更早', query: { year: thisYear - 7, year_operator: '<' } }]
}

export const prices = async (): Promise<Filter[]> => [
  { id: 'free', name: '免费', query: { is_free: 1 } },
  { id: 'paid', name: '付费', query: { is_free: 0 } },
]
