import { shortVideoApi, type ShortVideoComment } from '@/api/ShortVideoApi'
import { noteFailure } from '@/hooks/asking/failures'

/** The server turns a praise over, so the second of two quick taps would undo the first. */
const underWay = new WeakSet<ShortVideoComment>()

export async function togglePraise(comment: ShortVideoComment) {
  if (underWay.has(comment)) return
  underWay.add(comment)
  try {
    await shortVideoApi.praiseComment(comment.id)
    comment.userPraise = !comment.userPraise
    comment.praise_count += comment.userPraise ? 1 : -1
  } catch (error) {
    noteFailure(error)
  } finally {
    underWay.delete(comment)
  }
}
