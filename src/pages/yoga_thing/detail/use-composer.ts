/*
 * Sends the comment in `text` and lets `isOpen` follow the keyboard. After a try without an
 * answer, `once` first asks `isStillDue` whether the comment stands in the list already. Either
 * way ends in `tellSent`, which empties the text.
 */
import { ref, watch } from 'vue'
import { saysNothing } from '@/api/answers'
import { momentApi, type MomentComment } from '@/api/MomentApi'
import { needLogin } from '@/hooks/account/need-login'
import { isMissingIn } from '@/hooks/asking/is-missing-in'
import { useBusy } from '@/hooks/asking/use-busy'
import type { GrowingList } from '@/hooks/asking/use-paged-list'
import { isOnTop, phone, toast, usePage } from '@/shell'
import { sameId } from '@/utils/ids'
import { viewer } from '../viewer'

/** Writing a comment. The composer goes with the keyboard; its text stays until it has been sent. */
export function useComposer(comments: GrowingList<MomentComment>) {
  const page = usePage()
  const text = ref('')
  const isOpen = ref(false)
  const [, once] = useBusy()

  watch(
    () => phone.keyboardHeight,
    (height, _, onCleanup) => {
      // The keyboard of a page above is none of its business.
      const isOwn = height > 0 && isOnTop(page)
      // A new height within 300 ms cancels the pending timer, so only the last one counts.
      onCleanup(page.after(300, () => (isOpen.value = isOwn)))
    },
  )

  async function create() {
    const answer = await momentApi.commentCreate({ content: text.value, message_id: page.query.id ?? '' })
    // Without a real answer the text stays, and no success is told.
    if (saysNothing(answer)) return
    void comments.refresh()
    tellSent()
  }

  function tellSent() {
    toast('评论成功')
    text.value = ''
  }

  // The viewer's comment with the same trimmed text counts as the one sent.
  const isStillDue = () =>
    isMissingIn(
      comments,
      ({ uid, content }) => sameId(uid, viewer()) && content?.trim() === text.value.trim(),
      tellSent,
    )

  async function send() {
    if (text.value && needLogin()) await once(create, isStillDue)
  }

  return { text, isOpen, send }
}
