import { watch } from 'vue'
import { usePage } from '@/shell'

/**
 * Asks again after each answer that isn't final, while the server or a coach still has something to do. A question
 * without an answer ends it: the member has been told, and the page asks anew when it shows.
 */
export function askAgain<Answer>(
  answer: () => Answer | undefined,
  isOpen: (answer: Answer) => boolean,
  ask: () => unknown,
) {
  const page = usePage()
  watch(answer, (latest) => {
    if (latest !== undefined && isOpen(latest)) page.after(2000, ask)
  })
}
