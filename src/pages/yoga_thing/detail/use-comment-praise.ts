import { listOf } from '@/api/answers'
import { momentApi, type MomentComment } from '@/api/MomentApi'
import { usePage } from '@/shell'
import { countAfter, useMemberTap } from '../use-member-tap'
import { viewer } from '../viewer'

/** Praises a comment, or takes the praise back. It is one of the latest, of which so many are `loaded`. */
export function useCommentPraise(current: () => MomentComment, loaded: () => number) {
  const { id: message_id = '' } = usePage().query

  async function isAsShown() {
    const comment = current()
    const { praise_count } = comment
    // Some may have been written since.
    const latest = await momentApi.getComment({ message_id, size: loaded() + 10, page: 1 }, viewer())
    Object.assign(
      comment,
      listOf(latest).find(({ id }) => id === comment.id),
    )
    return comment.praise_count === praise_count
  }

  return useMemberTap(async () => {
    const comment = current()
    await momentApi.commentPraise(comment.id)
    comment.praise_allcount = countAfter(comment.praise_count, comment.praise_allcount)
    comment.praise_count = comment.praise_count ? 0 : 1
  }, isAsShown)
}
