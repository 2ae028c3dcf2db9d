import { memberRequest } from '@/ums'
import type { CommunityList, Id, PagedList, PageQuery } from './types'

const urls = {
  getList: 'moment/message/list',
  getFollowList: 'moment/message/member/follow-list',
  getWorkList: 'moment/message/member/work-list',
  getUserWorkList: 'moment/message/work-list',
  collectList: 'moment/message/member/collection-list',
  getDetail: 'moment/message/detail',
  memberMessageDetail: 'moment/message/member/detail',
  publish: 'moment/message/member/publish',
  deleteMessage: 'moment/message/member/delete',
  praiseMessage: 'moment/message/member/praise',
  collectionMessage: 'moment/message/member/collection',
  canlcelcollectionMessage: 'moment/message/member/collection-cancel',
  report: 'moment/message/member/report',
  shielding: 'moment/message/member/shielding',
  getUserDetail: 'moment/user/detail',
  follow: 'moment/user/member/follow',
  cancelFollow: 'moment/user/member/cancel-follow',
  getFollowUserList: 'moment/user/member/follow-user-list',
  getComment: 'moment/comment/list',
  getreplys: 'moment/comment/replys',
  commentCreate: 'moment/member/comment/create',
  commentPraise: 'moment/member/comment/praise',
  deleteComment: 'moment/member/comment/delete',
  hide: 'moment/admin/comment/hide',
  hasNotice: 'moment/member/notice/count',
  getNoticeList: 'moment/member/notice/list',
  getstatus: 'moment/member/notice/status',
  noticeAll: 'moment/member/notice/read-all',
}

/** Whose eyes the answer is for: it marks what this member praised. */
const seenBy = (memberId?: Id) => (memberId ? { header: { 'Member-Id': String(memberId) } } : {})

/** The community: posts, comments, members who follow each other, and notices. Praise is turned over by the same call. */
export const momentApi = {
  urls,

  getList: (query: CommunityQuery & { from_uid?: Id; tag?: 1 }) =>
    memberRequest.get<CommunityList<MomentMessage>>(urls.getList, { params: query }),
  getFollowList: (query: CommunityQuery) =>
    memberRequest.get<CommunityList<MomentMessage>>(urls.getFollowList, { params: query }),
  getWorkList: (query: CommunityQuery) =>
    memberRequest.get<CommunityList<MomentMessage>>(urls.getWorkList, { params: query }),
  getUserWorkList: (query: CommunityQuery & { uid: Id; from_uid?: Id }, memberId?: Id) =>
    memberRequest.get<CommunityList<MomentMessage>>(urls.getUserWorkList, {
      params: query,
      ...seenBy(memberId),
    }),
  collectList: (query: CommunityQuery) =>
    memberRequest.get<CommunityList<CollectedMessage>>(urls.collectList, { params: query }),

  getDetail: (query: { id: Id; from_uid?: Id }) =>
    memberRequest.get<MomentDetail>(urls.getDetail, { params: query }),
  memberMessageDetail: (id: Id) => memberRequest.get(urls.memberMessageDetail, { params: { id } }),
  /** With an id an existing post is changed. */
  publish: (body: { id?: Id; content: { type: 'picture'; images: string[] }; info?: string }) =>
    memberRequest.post(urls.publish, body),
  deleteMessage: (id: Id) => memberRequest.post(urls.deleteMessage, { id }),
  praiseMessage: (id: Id) => memberRequest.post(urls.praiseMessage, { id }),
  collectionMessage: (messageId: Id) => memberRequest.post(urls.collectionMessage, { message_id: messageId }),
  canlcelcollectionMessage: (messageId: Id) =>
    memberRequest.post(urls.canlcelcollectionMessage, { message_id: messageId }),
  report: (body: { id: number; reason: string }) => memberRequest.post(urls.report, body),
  /** Type 1 blocks a member with all posts. */
  shielding: (body: { target_id: Id; type: number }) => memberRequest.post(urls.shielding, body),

  getUserDetail: (query: { to_uid: Id; from_uid?: Id }) =>
    memberRequest.get<MomentUser>(urls.getUserDetail, { params: query }),
  follow: (toUid: Id) => memberRequest.post(urls.follow, { to_uid: toUid }),
  cancelFollow: (toUid: Id) => memberRequest.post(urls.cancelFollow, { to_uid: toUid }),
  getFollowUserList: (query: CommunityQuery) =>
    memberRequest.get<CommunityList<FollowedUser>>(urls.getFollowUserList, { params: query }),

  getComment: (body: PageQuery & { message_id: Id }, memberId?: Id) =>
    memberRequest.read<PagedList<MomentComment>>(urls.getComment, body, seenBy(memberId)),
  getreplys: (commentId: Id) => memberRequest.read(urls.getreplys, { comment_id: commentId }),
  commentCreate: (body: { content: string; message_id: Id }) => memberRequest.post(urls.commentCreate, body),
  commentPraise: (sourceId: Id) => memberRequest.post(urls.commentPraise, { source_id: sourceId }),
  deleteComment: (query: object) =>
    memberRequest.get(urls.deleteComment, { params: query, onlyReads: false }),
  hide: (id: Id) => memberRequest.post(urls.hide, { id }),

  /** Unread notices: the bare number, or a record that holds it. */
  hasNotice: () => memberRequest.get<number | { data?: number | null }>(urls.hasNotice),
  getNoticeList: (body: PageQuery & { type?: Id }) =>
    memberRequest.read<PagedList<MomentNotice>>(urls.getNoticeList, body),
  /** Status 0 marks the notice read. */
  getstatus: (body: { id: Id; status: 0 }) => memberRequest.post(urls.getstatus, body),
  noticeAll: () => memberRequest.post(urls.noticeAll),
}

export type CommunityQuery = { page: number; limit: number }

/** An entry of the list of those whom the member follows. */
export interface FollowedUser {
  id: number
  to_uid: number
  nickname?: string | null
  avatar?: string | null
}

/** A post. `praise` and `collection` say what the viewer did with it. */
export interface MomentMessage {
  id: number
  /** Its author. */
  uid: number
  nickname?: string | null
  avatar?: string | null
  info?: string | null
  content?: {
    type: 'picture'
    /** Full addresses. */
    images?: string[] | null
    /** The same pictures as the server wants them back. */
    images_path?: string[] | null
  } | null
  front_cover?: string | null
  created_at: string
  created_at_label?: string | null
  praise?: boolean | null
  praise_number?: number | null
  comment_count?: number | null
  collection?: boolean | null
  collection_count?: number | null
}

/** The detail has other names for the collection's flag and count. */
export interface MomentDetail extends Omit<MomentMessage, 'collection' | 'collection_count'> {
  is_collection?: boolean | null
  collection_number?: number | null
}

/** An entry of a member's collections: `id` and `uid` are the entry's and the collector's, not the post's. */
export interface CollectedMessage extends MomentMessage {
  message_id: number
  /** The post's author. */
  member_id: number
  member_nickname?: string | null
  member_avatar?: string | null
}

export interface MomentComment {
  id: number
  uid: number
  user_name?: string | null
  avatar?: string | null
  content?: string | null
  /** 0 waits for review. */
  status: number
  created_at_label?: string | null
  /** The viewer's own praise, 0 or 1. */
  praise_count?: number | null
  /** Everybody's. */
  praise_allcount?: number | null
}

export interface MomentUser {
  id?: number | null
  uid: number
  nickname?: string | null
  avatar?: string | null
  /** 2: the viewer follows this member; 1: not. */
  is_follow?: number | null
  follow_number?: number | null
  fans_number?: number | null
  /** Received. */
  praise_number?: number | null
  collection_count?: number | null
}

/** What another member did. */
export interface MomentNotice {
  id: number
  /** 1 praised a post, 2 praised a comment, 3 commented, 4 followed, 5 collected. */
  type: number
  /** 0 read. */
  status: number
  fromuid: number
  user_name?: string | null
  avatar?: string | null
  /** Set when the member follows the other: a flag here, unlike in `MomentUser`. */
  is_follow?: boolean | number | null
  message?: { front_cover?: string | null } | null
  detail?: { message_id: number } | null
  created_at: string
}
