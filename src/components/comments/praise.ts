import { shortVideoApi, type ShortVideoComment } from '@/api/ShortVideoApi'
import { tellRefusal } from '@/hooks/asking/failures'

/** The server turns a praise over, so the second of two quick taps would undo the first. */
const underWay = new WeakSet<ShortVideoComment>()

/** Answers whether the praise has changed. */
export async function togglePraise(
  comment: ShortVideoComment,
  send = () => shortVideoApi.praiseComment(comment.id),
) {
  if (underWay.has(comment)) return false
  underWay.add(comment)
  try {
    await send()
    comment.userPraise = !comment.userPraise
    comment.praise_count += comment.userPraise ? 1 : -1
    return true
  } catch (error) {
    tellRefusal(error)
    return false
  } finally {
    underWay.delete(comment)
  }
}
