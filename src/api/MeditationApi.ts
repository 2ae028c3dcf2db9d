import { memberRequest } from '@/ums'
import type { DiscountSingle, UserCourse } from './records/courses'
import type { CreatedStudy, LeaveAnswer, StudyLeave } from './records/studies'
import type { ShortVideoComment } from './ShortVideoApi'
import type { Banner, CmsMaterial, Id, PagedList, PageQuery } from './types'

const urls = {
  getCateogryList: 'shortvideo/meditation-cateogry/list',
  getList: 'shortvideo/meditation/list',
  getAudioDetail: 'shortvideo/meditation/detail',
  getCollectionsItemsList: 'shortvideo/collections-items/list',
  getCollectionsList: 'shortvideo/collections/list',
  getGroup: 'shortvideo/collections/group',
  material: 'mix/cms/index/material/detail',
  getListeningList: 'shortvideo/practice/member/list',
  addListening: 'shortvideo/practice/member/create',
  leave: 'shortvideo/study/member/leave',
  leaves: 'shortvideo/practice/member/leave',
  finish: 'shortvideo/study/member/finish',
  getCommentList: 'shortvideo/comment/list',
}

/** The catalogue of meditation audios and albums, and the reports of its player. */
export const meditationApi = {
  urls,

  /** Without an id the top categories, page by page; with one and level 2 those below it, as a plain list. */
  getMeditationCategoryList: (query: { size?: number; id?: Id; level?: 2 }) =>
    memberRequest.get<PagedList<MeditationCategory> | MeditationCategory[]>(urls.getCateogryList, {
      params: query,
    }),
  getCateogryList: (query: object) => memberRequest.get(urls.getCateogryList, { params: query }),
  getList: (body: MeditationListRequest) =>
    memberRequest.read<PagedList<MeditationAudio>>(urls.getList, body),
  getAudioDetail: (query: { id: Id; discount_single_id?: Id }) =>
    memberRequest.get<MeditationDetail>(urls.getAudioDetail, { params: query }),
  /** A list of audios that the studio put together. */
  getCollectionsItemsList: (query: PageQuery & ({ key: string } | { id: Id })) =>
    memberRequest.get<MeditationSelection>(urls.getCollectionsItemsList, { params: query }),
  getCollectionsList: (query: PageQuery & { id: Id }) =>
    memberRequest.get<{ items: PagedList<MeditationCollection> }>(urls.getCollectionsList, { params: query }),
  /** An album; asked without a size, the server answers all of its audios. */
  getCateogryDetail: (query: { id: Id }) =>
    memberRequest.get<MeditationAlbum>(urls.getCollectionsItemsList, { params: query }),
  getGroup: (query: { key: 'meditation_index' }) =>
    memberRequest.get<{ items: MeditationGroupEntry[] }>(urls.getGroup, { params: query }),
  getBanner: () =>
    memberRequest.get<CmsMaterial<Banner[] | undefined>>(urls.material, {
      params: { label: 'meditate_banner' },
    }),

  getListeningList: (body: object) => memberRequest.read(urls.getListeningList, body),
  /** Opens a study together with the practice. */
  addListening: (body: { course_id: Id; is_study: true }) =>
    memberRequest.post<CreatedStudy>(urls.addListening, body),
  /** Ends the study; `leaves` ends the practice. */
  leave: (body: StudyLeave) => memberRequest.post<LeaveAnswer>(urls.leave, body),
  leaves: (body: { course_id: Id }) => memberRequest.post(urls.leaves, body),
  finish: (body: object) => memberRequest.post(urls.finish, body),
  getCommentList: (body: PageQuery & { source_id: Id }) =>
    memberRequest.read<PagedList<ShortVideoComment>>(urls.getCommentList, body),
}

export type MeditationListRequest = PageQuery & {
  sort?: ['play_count_sum' | 'create_time', 'desc']
  keyword?: string
  /** A top category, and one below it. */
  id?: Id
  category_id?: Id
}

export interface MeditationAudio {
  id: number
  name: string
  preview_cover_url: string
  /** 0 free, else for VIP members. */
  pay_type?: number
  /** Seconds. */
  course_duration: number
  play_count_text?: string
  tagNames?: string[]
}

export interface MeditationDetail extends MeditationAudio {
  course_duration_text?: string | null
  /** Its name in the video store. */
  ali_video_id: string
  is_collect: boolean
  user_course?: UserCourse | null
  /** Only when it was asked for by its id. */
  discount_single?: DiscountSingle | null
}

export interface MeditationCategory {
  id: number
  name: string
  icon?: string | null
}

export interface MeditationSelection {
  id: number
  name: string
  describe?: string
  items: PagedList<MeditationAudio>
}

export interface MeditationAlbum {
  id: number
  name: string
  image?: string | null
  describe?: string | null
  items?: MeditationAudio[] | null
}

/** An album, as lists show it. */
export interface MeditationCollection {
  id: number
  name: string
  image: string
  count: number
  /** A text that a group's list shows in place of the name. */
  tagNames?: string | null
}

export interface MeditationGroupEntry {
  id: number
  name: string
  /** A list of audios, or of albums. */
  type: 'single' | 'group'
}
