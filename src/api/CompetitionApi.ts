import { memberRequest } from '@/ums'
import type { Id } from './types'

const urls = {
  vote: 'comp/member/activity-user/vote',
  detail: 'comp/activity/detail',
}

/** Votes in competitions. */
export const competitionApi = {
  urls,

  /** Answers the votes that the member has left. */
  workVote: (body: { activity_id: Id; work_id: Id; stage_id: Id }) =>
    memberRequest.post<{ remaining: number }>(urls.vote, body),
  findWorkById: (activityId: Id) => memberRequest.get(urls.detail, { params: { activity_id: activityId } }),
}
