import { momentApi, type MomentComment } from '@/api/MomentApi'
import { countAfter, useMemberTap } from '../use-member-tap'

/** Praises a comment, or takes the praise back. */
export const useCommentPraise = (current: () => MomentComment) =>
  useMemberTap(async () => {
    const comment = current()
    await momentApi.commentPraise(comment.id)
    comment.praise_allcount = countAfter(comment.praise_count, comment.praise_allcount)
    comment.praise_count = comment.praise_count ? 0 : 1
  })
