import { ref, watch } from 'vue'
import { saysNothing } from '@/api/answers'
import { momentApi } from '@/api/MomentApi'
import { needLogin } from '@/hooks/account/need-login'
import { useBusy } from '@/hooks/asking/use-busy'
import { pages, phone, toast, usePage } from '@/shell'

/** Writing a comment. The composer goes with the keyboard; its text stays until it has been sent. */
export function useComposer(onSent: () => void) {
  const page = usePage()
  const text = ref('')
  const isOpen = ref(false)
  const [, once] = useBusy()

  watch(
    () => phone.keyboardHeight,
    (height, _, onCleanup) => {
      // The keyboard of a page above is none of its business.
      const isOwn = height > 0 && pages().at(-1)?.key === page.key
      onCleanup(page.after(300, () => (isOpen.value = isOwn)))
    },
  )

  async function create() {
    const answer = await momentApi.commentCreate({ content: text.value, message_id: page.query.id ?? '' })
    if (saysNothing(answer)) return
    onSent()
    toast('评论成功')
    text.value = ''
  }

  async function send() {
    if (text.value && needLogin()) await once(create)
  }

  return { text, isOpen, send }
}
