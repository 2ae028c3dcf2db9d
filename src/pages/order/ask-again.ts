import { watch } from 'vue'
import { onHide, usePage } from '@/shell'

/**
 * Asks again, ever less often, after each answer that isn't final: the server or a coach still has something to do.
 * A question without an answer ends it, as does leaving the page, which asks anew when it shows.
 */
export function askAgain<Answer>(
  answer: () => Answer | undefined,
  isOpen: (answer: Answer) => boolean,
  ask: () => unknown,
) {
  const page = usePage()
  let wait = 2000
  let cancel = () => {}
  onHide(() => cancel())
  watch(answer, (latest) => {
    cancel()
    if (latest === undefined || !isOpen(latest)) return void (wait = 2000)
    cancel = page.after(wait, ask)
    wait = Math.min(wait * 1.2, 10_000)
  })
}
