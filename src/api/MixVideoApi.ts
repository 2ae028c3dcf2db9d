/*
 * Gives the app typed calls for meditation audios: their categories and lists, the member's
 * collection and history, and comments. Each function hands its argument on unchanged, as `params`
 * for a GET or as the body otherwise, and returns what `memberRequest` returns. No state is kept
 * between calls. The type arguments only describe the expected answer at compile time, so nothing
 * here checks or fills in missing fields.
 */
import { memberRequest } from '@/ums'
import type { CollectedCourse } from './FollowCourseApi'
import type { MeditationAudio, MeditationCategory } from './MeditationApi'
import type { ShortVideoComment } from './ShortVideoApi'
import type { Id, PagedList, PageQuery } from './types'

/**
 * Collecting, praising and writing a comment go to `shortvideo/`, while the lists of collections
 * and comments are read from `mix/video/`. A changed prefix therefore has to be applied entry by
 * entry.
 */
const urls = {
  getInfo: 'mix/video/member/signin-info',
  getPraise: 'shortvideo/comment/member/praise',
  getCategoryList: 'mix/video/index/category/get-subclass',
  getAudioDetail: 'mix/video/member/audio/detail',
  getClassification: 'mix/video/index/category/list',
  getAudioList: 'mix/video/index/audio/list',
  getMyCollection: 'mix/video/member/collection/list',
  getPlayHistory: 'mix/video/member/view/log',
  getCollect: 'shortvideo/course-collect/member/create',
  getUnCollect: 'shortvideo/course-collect/member/delete',
  isCollect: 'shortvideo/course-collect/member/status',
  getCommentDetail: 'mix/video/index/comments',
  commentCreate: 'shortvideo/comment/member/create',
  getMyComment: 'mix/video/member/comment/list',
  getReplyMyComment: 'mix/video/member/comment/replies',
}

/** What a member does with meditation audios: collecting, commenting, listening again. Type 2 stands for audios. */
export const mixVideoApi = {
  urls,

  /** Also signs the member in to the service of the audios. */
  getInfo: () => memberRequest.get(urls.getInfo),
  /** The server turns the praise of a comment over, whichever of the two is called. */
  getPraise: (body: { comment_id: Id }) => memberRequest.post(urls.getPraise, body),
  // Called for a comment that is not praised, this praises it, so the caller has to know the
  // present state first.
  getUnPraise: (body: { comment_id: Id }) => memberRequest.post(urls.getPraise, body),
  getCategoryList: () => memberRequest.get(urls.getCategoryList),
  getAudioDetail: (query: object) => memberRequest.get(urls.getAudioDetail, { params: query }),
  getClassification: (query: { type: 2; tag: 'meditation' | 'happiness_wisdom' }) =>
    memberRequest.get<MeditationCategory[]>(urls.getClassification, { params: query }),
  getAudioList: (query: PageQuery & { category_id: Id }) =>
    memberRequest.get<PagedList<StoryAudio>>(urls.getAudioList, { params: query }),
  getMyCollection: (query: { type: 2 }) =>
    memberRequest.get<AudioCollection>(urls.getMyCollection, { params: query }),
  getPlayHistory: (query: { type: 2 }) =>
    memberRequest.get<AudioHistory>(urls.getPlayHistory, { params: query }),
  getCollect: (body: CollectedCourse) => memberRequest.post(urls.getCollect, body),
  getUnCollect: (body: CollectedCourse) => memberRequest.post(urls.getUnCollect, body),
  // Takes the same record as `getCollect` and `getUnCollect`, so one object can serve all three.
  // Test `status` in the answer: the record itself is truthy even when `status` is false.
  isCollect: (body: CollectedCourse) => memberRequest.read<{ status: boolean }>(urls.isCollect, body),
  getCommentDetail: (query: object) => memberRequest.get(urls.getCommentDetail, { params: query }),
  commentCreate: (body: { content: string; source_id: Id }) =>
    memberRequest.post<ShortVideoComment>(urls.commentCreate, body),
  getMyComment: (query: PageQuery & { type: Id }) =>
    memberRequest.get<PagedList<OwnComment>>(urls.getMyComment, { params: query }),
  // Shares its address with `getMyComment`, so only the `type` in the query can make the two
  // answers differ. This one leaves the answer untyped.
  praiseMessage: (query: PageQuery & { type: Id }) => memberRequest.get(urls.getMyComment, { params: query }),
  getReplyMyComment: (query: PageQuery & { type: Id }) =>
    memberRequest.get<PagedList<OwnComment>>(urls.getReplyMyComment, { params: query }),
}

export interface StoryAudio extends MeditationAudio {
  /** 1 while it is on show. */
  status: number
}

/** An audio, as this service lists it. */
export interface MixAudio {
  id: number
  title: string
  image?: string | null
  play_count?: number | null
  /** `duration` in seconds. */
  data?: { duration?: number | null; cover?: string | null } | null
}

/**
 * A group may be missing or null as well as empty, so fall back to an empty list before looping
 * over it.
 */
export interface AudioCollection {
  all?: MixAudio[] | null
  meditation?: MixAudio[] | null
  happiness_wisdom?: MixAudio[] | null
}

/**
 * The audio sits one level deeper than in `AudioCollection`, and an entry can come without one.
 */
export interface HeardAudio {
  video_info?: MixAudio | null
}

/**
 * The groups arrive ready-made; no dates are compared here.
 */
export interface AudioHistory {
  today?: HeardAudio[] | null
  week?: HeardAudio[] | null
  earlier?: HeardAudio[] | null
}

/** A comment of the member, or a reply to one. */
export interface OwnComment {
  id: number
  content: string
  updated_at: string
  video?: MixAudio | null
  /** What a reply answers. */
  comment?: { content: string } | null
}
