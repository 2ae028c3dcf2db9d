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

export const genreList = async () => filtersBy('video_genre_id', listOf(await videoApi.getGenreList()))
export const coachList = async () => filtersBy('coach_id', listOf(await videoApi.getCoachList()))

export async function positions() {
  const tags = await videoApi.getTagsData({ position: true })
  return filtersBy('video_position_id', listOf(tags?.position))
}

const tagOf = async (category_tag: VideoTagName) =>
  (await videoApi.getTagsData({ category_tag }))?.categoryTag

/** The parts of a tag that the member may watch. */
function watchableOf(tag: Awaited<ReturnType<typeof tagOf>>) {
  const parts = listOf(tag?.children).filter(({ authorization }) => authorization)
  return filtersBy('category_id', parts)
}

/** For a group among others. */
export const categoryList = async (name: VideoTagName) => watchableOf(await tagOf(name))

/** For a list that consists of one tag. Undefined when the tag has no id. */
export async function watchable(name: VideoTagName) {
  const tag = await tagOf(name)
  return tag?.id ? watchableOf(tag) : undefined
}

/** A whole tag, as a question of its own. Undefined when there is no such tag. */
export async function wholeTag(name: VideoTagName): Promise<VideoListQuery | undefined> {
  const tag = await tagOf(name)
  return tag ? { category_id: tag.id || undefined } : undefined
}

export const showStaff = async () => !!(await videoMemberApi.getMemberVideoInfo())?.categories?.length

/** This year and the seven before it, then all the rest. */
export async function yearData(): Promise<Filter[]> {
  const thisYear = new Date().getFullYear()
  const named = Array.from({ length: 8 }, (_, ago): Filter => {
    const year = thisYear - ago
    return { id: year, name: String(year), query: { year, year_operator: '=' } }
  })
  return [...named, { id: 'earlier', name: '更早', query: { year: thisYear - 7, year_operator: '<' } }]
}

export const freeList = async (): Promise<Filter[]> => [
  { id: 'free', name: '免费', query: { is_free: 1 } },
  { id: 'paid', name: '付费', query: { is_free: 0 } },
]
