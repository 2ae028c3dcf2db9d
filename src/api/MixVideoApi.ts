import { memberRequest } from '@/ums'
import type { CollectedCourse } from './FollowCourseApi'
import type { Id, PageQuery } from './types'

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
  getUnPraise: (body: { comment_id: Id }) => memberRequest.post(urls.getPraise, body),
  getCategoryList: () => memberRequest.get(urls.getCategoryList),
  getAudioDetail: (query: object) => memberRequest.get(urls.getAudioDetail, { params: query }),
  getClassification: (query: { type: 2; tag: 'meditation' | 'happiness_wisdom' }) =>
    memberRequest.get(urls.getClassification, { params: query }),
  getAudioList: (query: PageQuery & { category_id: Id }) =>
    memberRequest.get(urls.getAudioList, { params: query }),
  getMyCollection: (query: { type: 2 }) => memberRequest.get(urls.getMyCollection, { params: query }),
  getPlayHistory: (query: { type: 2 }) => memberRequest.get(urls.getPlayHistory, { params: query }),
  getCollect: (body: CollectedCourse) => memberRequest.post(urls.getCollect, body),
  getUnCollect: (body: CollectedCourse) => memberRequest.post(urls.getUnCollect, body),
  isCollect: (body: CollectedCourse) => memberRequest.read(urls.isCollect, body),
  getCommentDetail: (query: object) => memberRequest.get(urls.getCommentDetail, { params: query }),
  commentCreate: (body: { content: string; source_id: Id }) => memberRequest.post(urls.commentCreate, body),
  getMyComment: (query: PageQuery & { type: Id }) => memberRequest.get(urls.getMyComment, { params: query }),
  praiseMessage: (query: PageQuery & { type: Id }) => memberRequest.get(urls.getMyComment, { params: query }),
  getReplyMyComment: (query: PageQuery & { type: Id }) =>
    memberRequest.get(urls.getReplyMyComment, { params: query }),
}
