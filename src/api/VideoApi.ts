/*
 * Maps calls about recorded videos, their comments, collections and watch history to requests of
 * `memberRequest`, and hands back the promise without touching the answer. Nothing is kept between
 * calls. Queries and bodies mostly pass through as the caller built them; the methods that take
 * bare ids wrap them under the field names that the server reads. The type arguments only describe
 * the answers, nothing checks them at run time.
 */
import { memberRequest } from '@/ums'
import type {
  FormerAccount,
  PausedWatch,
  PaymentVerifyResult,
  PlayHistory,
  RecordedVideo,
  VideoComment,
  VideoSubject,
  VideoTagName,
  VideoTags,
  WatchRecord,
} from './records/videos'
import type { Amount, Banner, CmsMaterial, Id, PagedList, PageQuery } from './types'

/**
 * A key that equals a method's name ties the two together: the sweep in `api.test.ts` calls the
 * method and expects the path under that key. Renaming only one of them takes the method out of
 * that check.
 */
const urls = {
  getVideoList: 'mix/video/index/list',
  getCoachList: 'mix/video/index/coach/list',
  getGenreList: 'mix/video/index/genre/list',
  getTagsData: 'mix/video/index/tags',
  getVideoById: 'mix/video/index/detail',
  getVideoComments: 'mix/video/index/comments',
  getArticleContent: 'mix/video/index/about/article/content',
  commentVideo: 'mix/video/member/comment/create',
  getRecommendVideoList: 'mix/video/index/recommend-list',
  paymentVideo: 'mix/video/member/view/payment',
  paymentVerify: 'mix/video/member/view/payment-verify',
  collectVideo: 'mix/video/member/collection/create',
  cancelCollectVideo: 'mix/video/member/collection/cancel',
  getMemberPlayLogs: 'mix/video/member/view/log',
  clearMemberPlayLogs: 'mix/video/member/view/log-clear',
  getMemberCollectList: 'mix/video/member/collection/list',
  material: 'mix/cms/index/material/detail',
  zqmember: 'mix/video/member/zq-member-account/get',
  zqtoken: 'mix/video/member/zq-member-account/token',
  watchRecord: 'mix/video/member/view/watch-record',
  watchPauses: 'mix/video/member/view/watch-pauses',
  systemConfig: 'mix/video/member/system-config/detail',
}

/** Recorded video courses. */
export const videoApi = {
  urls,

  getVideoList: (query: VideoListQuery) =>
    memberRequest.get<PagedList<RecordedVideo>>(urls.getVideoList, { params: query }),
  getCoachList: () => memberRequest.get<VideoSubject[]>(urls.getCoachList),
  getGenreList: () => memberRequest.get<VideoSubject[]>(urls.getGenreList),
  // `position` can only be true or left out; there is no way to send false.
  getTagsData: (query: { category_tag?: VideoTagName; position?: true }) =>
    memberRequest.get<VideoTags>(urls.getTagsData, { params: query }),
  getVideoById: (id: Id) => memberRequest.get<RecordedVideo>(urls.getVideoById, { params: { id } }),
  getVideoComments: (query: PageQuery & { id: Id }) =>
    memberRequest.get<PagedList<VideoComment>>(urls.getVideoComments, { params: query }),
  // Neither the query nor the answer has a described shape, so the compiler won't catch a misspelt
  // field here.
  getArticleContent: (query: object) => memberRequest.get(urls.getArticleContent, { params: query }),
  commentVideo: (body: { video_id: Id; content: string }) => memberRequest.post(urls.commentVideo, body),
  getRecommendVideoList: (query: PageQuery) =>
    memberRequest.get<PagedList<RecordedVideo>>(urls.getRecommendVideoList, { params: query }),
  /** Pays with the member's video points. */
  paymentVideo: (videoId: Id) =>
    memberRequest.post<Pick<PaymentVerifyResult, 'playList'>>(urls.paymentVideo, { video_id: videoId }),
  /** Whether the member may watch, and what it costs. */
  paymentVerify: (videoId: Id, isGift: boolean) =>
    memberRequest.post<PaymentVerifyResult>(urls.paymentVerify, { video_id: videoId, is_gift: isGift }),
  collectVideo: (videoId: Id) => memberRequest.post(urls.collectVideo, { video_id: videoId }),
  // Takes one id or a list, yet a list always goes out: 5 becomes `[5]`, and `[5, 6]` stays `[5,
  // 6]` because `flat` removes the extra level.
  cancelCollectVideo: (videoIds: Id | Id[]) =>
    memberRequest.post(urls.cancelCollectVideo, { video_id: [videoIds].flat() }),
  getMemberPlayLogs: () => memberRequest.get<PlayHistory>(urls.getMemberPlayLogs),
  clearMemberPlayLogs: () => memberRequest.post(urls.clearMemberPlayLogs),
  getMemberCollectList: () => memberRequest.get<RecordedVideo[]>(urls.getMemberCollectList),
  /** The agreement to carry an account over from the former site. */
  material: () =>
    memberRequest.get<CmsMaterial>(urls.material, { params: { label: 'video_auth_agreement' } }),
  /** The member's account on the former site, and a token for it. */
  zqmember: () => memberRequest.read<FormerAccount>(urls.zqmember),
  // The answer is typed as the bare string, not as a record that holds it.
  zqtoken: () => memberRequest.post<string>(urls.zqtoken),
  // Shares the path of `material` and differs by its label. Here the content is typed as a list of
  // banners that may be undefined, so callers have to allow for none.
  videoBanner: () =>
    memberRequest.get<CmsMaterial<Banner[] | undefined>>(urls.material, {
      params: { label: 'video_banner' },
    }),
  // `score` may be absent, so don't add it up unchecked.
  watchRecord: (body: WatchRecord) => memberRequest.post<{ score?: number }>(urls.watchRecord, body),
  /** Where the member stopped watching. */
  watchPauses: (body: { video_id: Id }) => memberRequest.read<PausedWatch>(urls.watchPauses, body),
  // `value` can be missing or null as well as an amount; callers need a fallback.
  systemConfig: (label: string) =>
    memberRequest.get<{ value?: Amount | null }>(urls.systemConfig, { params: { label } }),
}

export type VideoListQuery = PageQuery & {
  /** 1 by time, 2 by popularity. */
  sort?: 1 | 2
  is_free?: Id
  is_show_front?: Id
  category_id?: Id
  video_genre_id?: Id
  coach_id?: Id
  video_position_id?: Id
  keyword?: string
  year?: Id
  year_operator?: '=' | '<'
}
