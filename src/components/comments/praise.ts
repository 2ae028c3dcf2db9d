import { recordOf } from '@/api/answers'
import { shortVideoApi, type ShortVideoComment } from '@/api/ShortVideoApi'
import { tellRefusal } from '@/hooks/asking/failures'
import { useBusy } from '@/hooks/asking/use-busy'

/** The server turns a praise over, so a second tap would undo one that is under way, or has arrived unheard. */
const taps = new WeakMap<ShortVideoComment, ReturnType<typeof useBusy>[1]>()

async function isAsShown(comment: ShortVideoComment) {
  const wasPraised = comment.userPraise
  const { userPraise, praise_count } = recordOf(await shortVideoApi.commentDetail(comment.id)) ?? comment
  Object.assign(comment, { userPraise, praise_count })
  return userPraise === wasPraised
}

/** Answers whether the praise has changed. */
export async function togglePraise(
  comment: ShortVideoComment,
  send = () => shortVideoApi.praiseComment(comment.id),
) {
  const once = taps.get(comment) ?? useBusy()[1]
  taps.set(comment, once)
  const hasChanged = await once(
    async () => {
      await send()
      comment.userPraise = !comment.userPraise
      comment.praise_count += comment.userPraise ? 1 : -1
      return true
    },
    () => isAsShown(comment),
  ).catch(tellRefusal)
  return !!hasChanged
}
