import { onScopeDispose, reactive } from 'vue'
import { recordOf } from '@/api/answers'
import { quietly } from '@/ums'
import { noteFailure } from './failures'

/**
 * How long a member waits, and how often the server is asked, in seconds. The last question has a second to be
 * answered.
 */
const plans = {
  short: { seconds: 7, every: 2 },
  long: { seconds: 60, every: 1 },
}

export interface Poll<Answer> {
  answer: Answer | undefined
  /** Seconds to show beside the spinner. */
  left: number
  waiting: boolean
  /** The final answer is there. One that comes after the wait still counts. */
  settled: boolean
}

/**
 * Asks at once and then again until the server has made up its mind, as after a payment. It begins when the page
 * is made and ends with it. Only the first question tells of its failure; the later ones disturb nobody.
 *
 *     const order = usePoll(() => courseCardApi.getSearchDeatil(id), {
 *       plan: 'long',
 *       until: ({ status }) => status === 10,
 *     })
 */
export function usePoll<Answer>(
  ask: () => Promise<Answer>,
  options: {
    plan: 'short' | 'long' | { every: number }
    until: (answer: Answer) => boolean
  },
): Poll<Answer> {
  const { seconds, every } =
    typeof options.plan === 'string' ? plans[options.plan] : { seconds: Infinity, ...options.plan }
  // Counted in ticks, not by the clock: a phone that slept must ask again before it gives up.
  let ticks = 0
  const timer = setInterval(() => {
    ticks++
    poll.left = Math.max(0, seconds - 1 - ticks)
    if (ticks === seconds) stop()
    else if (ticks % every === 0) void question()
  }, 1000)

  const poll = reactive({
    answer: undefined,
    left: seconds - 1,
    waiting: true,
    settled: false,
  }) as Poll<Answer>

  function stop() {
    clearInterval(timer)
    poll.waiting = false
  }
  onScopeDispose(() => clearInterval(timer))

  async function question() {
    try {
      const answer = await (ticks ? quietly(ask) : ask())
      if (poll.settled || !recordOf(answer)) return
      poll.answer = answer
      poll.settled = options.until(answer)
      if (poll.settled) stop()
    } catch (error) {
      noteFailure(error)
    }
  }
  void question()
  return poll
}
