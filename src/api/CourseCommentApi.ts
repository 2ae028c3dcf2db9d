/*
 * Loads a member's comment on a class, offers the tags to choose from and submits a new comment.
 * Comments are scoped to a hall through `inHall`, while tags are fetched by organisation, so a
 * comment form needs both ids.
 */
import { memberRequest } from '@/ums'
import { inHall } from './scope'
import type { Id } from './types'

const urls = {
  getOrderComment: 'hall/member/comment/detail',
  getCommentTagList: 'hall/member/comment-tag/list',
  submitComment: 'hall/member/comment/create',
}

/** What a member says about a class after it. */
export const courseCommentApi = {
  urls,

  getOrderComment: (orderId: Id, hallId: Id) =>
    memberRequest.get<ClassComment>(inHall(urls.getOrderComment, hallId), {
      params: { course_plan_order_id: orderId },
    }),
  getCommentTagList: (orgId: Id) =>
    memberRequest.get<CommentTag[]>(urls.getCommentTagList, { params: { org_id: orgId } }),
  submitComment: (body: ClassCommentRequest, hallId: Id) =>
    memberRequest.post(inHall(urls.submitComment, hallId), body),
}

export interface ClassComment {
  /** 1 to 5 stars. */
  coach_score: number
  comment_tags?: string[]
  content: string | null
  reply_content: string | null
  reply_at: string | null
}

/**
 * Tags for all star counts arrive together; filter by `match_score` against the chosen
 * `coach_score`.
 */
export interface CommentTag {
  id: number
  name: string
  /** Offered for this number of stars. */
  match_score: number
}

export interface ClassCommentRequest {
  course_plan_order_id: Id
  coach_id: Id
  hall_id: Id
  org_id: Id
  coach_score: number
  content: string
  /**
   * Numbers here, but strings in `ClassComment`, so a loaded comment can't be sent back unchanged.
   */
  comment_tags: number[]
}
