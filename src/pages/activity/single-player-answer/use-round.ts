import { computed, reactive, ref, watch } from 'vue'
import { activityApi } from '@/api/ActivityApi'
import { listOf } from '@/api/answers'
import type { ActivityQuestion } from '@/api/records/activity-quiz'
import { noteFailure, tellRefusal } from '@/hooks/asking/failures'
import { useBusy } from '@/hooks/asking/use-busy'
import { useCountdown } from '@/hooks/asking/use-countdown'
import { useLatest } from '@/hooks/asking/use-latest'
import { backOrHome, toast, usePage } from '@/shell'
import { useAppStore } from '@/store'
import { quietly } from '@/ums'
import { knownId, sameId } from '@/utils/ids'
import { formatTime, wholeSeconds } from '@/utils/time'
import { isMultipleChoice } from '../quiz/results'

/** A tap that was meant for the question before must neither answer nor skip this one unseen. */
const glance = 600

/** One pass through the questions of a round, forward only. */
export function useRound() {
  const page = usePage()
  const activity_id = page.query.activity_id ?? ''
  const stage_id = knownId(page.query.stage_id)
  const user_id = knownId(useAppStore().activityUserId)

  const stage = useLatest(() => activityApi.getStageInfo({ activity_id, stage_id, user_id }))
  const questions = useLatest(async () => {
    if (!activity_id) return []
    // A retry asks for the time limit, too, if that is missing.
    if (!stage.answered) void stage.run()
    const asked = { activity_id, stage_id, user_id: user_id ?? '', action: 'getQuestions' } as const
    try {
      return listOf(await activityApi.getQuestionCollection(asked))
    } catch (error) {
      tellRefusal(error)
      throw error
    }
  })
  void questions.run()

  const index = ref(0)
  const question = computed(() => questions.value?.[index.value])
  const isLast = computed(() => index.value + 1 === questions.value?.length)
  /** Seconds for each question; 0 is no limit. */
  const limit = computed(() => Number(stage.value?.answer_set?.answering_timeout) || 0)
  const chosen = ref<string[]>([])
  let shownAt = 0

  const [busy, once] = useBusy()
  // While an answer is on its way, its outcome decides what comes next.
  const countdown = useCountdown(0, () => busy.value || isLast.value || index.value++)

  watch(
    question,
    () => {
      chosen.value = []
      shownAt = Date.now()
    },
    { flush: 'sync' },
  )
  watch([question, limit], () => question.value && limit.value && countdown.start(limit.value), {
    flush: 'sync',
  })

  const isUnseen = () => Date.now() - shownAt < glance

  function choose(letter: string) {
    if (busy.value || !question.value || isUnseen()) return
    const others = chosen.value.filter((other) => other !== letter)
    if (!isMultipleChoice(question.value)) chosen.value = [letter]
    else chosen.value = chosen.value.includes(letter) ? others : [...others, letter]
  }

  async function moveOn() {
    if (!isLast.value) index.value++
    else if (page.alive) await backOrHome()
  }

  async function send({ id, round, options }: ActivityQuestion) {
    await activityApi.handle({
      question_id: id,
      solution: options?.flatMap(({ option }) => (chosen.value.includes(option) ? option : [])).join(''),
      activity_id,
      start_time: formatTime(shownAt, 'YYYY-MM-DD HH:mm:ss'),
      duration: Math.min(wholeSeconds(shownAt), limit.value || Infinity),
      round,
      user_id,
      stage_id,
    })
    await goOn()
  }

  async function goOn() {
    if (isLast.value) toast('答题完成')
    await moveOn()
  }

  /** The answer may have arrived though its reply was lost, and once the last round is over a second is refused. */
  async function isStillDue({ id, round }: ActivityQuestion) {
    const asked = { activity_id, round, user_id: user_id ?? '' }
    const score = await quietly(() => activityApi.answerScore(asked)).catch(noteFailure)
    if (!score?.items?.some(({ question_id, solution }) => sameId(question_id, id) && solution)) return true
    await goOn()
  }

  function next() {
    const shown = question.value
    if (!shown) return
    if (!chosen.value.length) return isUnseen() ? undefined : once(moveOn)
    if (isMultipleChoice(shown) && chosen.value.length === 1) return toast('多选题请选择多个答案')
    return once(
      () => send(shown),
      () => isStillDue(shown),
    ).catch(tellRefusal)
  }

  return reactive({ questions, index, question, isLast, limit, countdown, chosen, choose, busy, next })
}
