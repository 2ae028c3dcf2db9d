import type { FollowCourse } from '@/api/FollowCourseApi'
import { homeApi } from '@/api/HomeApi'
import type { MeditationAudio } from '@/api/MeditationApi'
import type { ShortVideoCourse } from '@/api/ShortVideoApi'
import type { Id, PagedList } from '@/api/types'

/** The kinds of course that can be searched, by the `type` of a page's address. */
export const typeList = { meditate: '冥想', stalking: '跟练', shortvideo: '系统课' }

export type CourseKind = keyof typeof typeList

export type ListedCourse = FollowCourse | ShortVideoCourse | MeditationAudio

const lists = {
  meditate: homeApi.meditateHotList,
  stalking: homeApi.followHotList,
  shortvideo: homeApi.shortHotList,
}

/** One page of a kind's courses: all, those with a word in them, or those with some labels. */
export const askCourses = (
  kind: CourseKind,
  page: number,
  filter: { keyword?: string; tag?: Id },
): Promise<PagedList<ListedCourse>> => lists[kind]({ page, size: 10, ...filter })
