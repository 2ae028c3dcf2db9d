import { computed, reactive, watch } from 'vue'
import { recordOf } from '@/api/answers'
import { hallCourseApi } from '@/api/HallCourseApi'
import { appConfig } from '@/config/app'
import type { ShareDetail } from '@/hooks/outside/share-card'
import { useLatest } from '@/hooks/asking/use-latest'
import { onHide, onShow, storage, usePage } from '@/shell'
import { useAppStore } from '@/store'
import { knownId } from '@/utils/ids'
import { toOssUrl } from '@/utils/pictures'
import { adoptMode } from '../course-mode'

/** A class with its studio, its coach's latest comments and what to know before it. */
export function useClassDetail(id: string, givenHall?: string) {
  const store = useAppStore()
  const page = usePage()
  const plan = useLatest((isQuiet: boolean) => hallCourseApi.courseDetail(id, isQuiet).then(recordOf))
  const studio = useLatest((hallId: string) => hallCourseApi.hallDetail(hallId).then(recordOf))
  const notes = useLatest((label: string) => hallCourseApi.banner(label))
  const comments = useLatest((coachId: number) => hallCourseApi.getComment(coachId, 2))

  // Places are taken while the member reads or pays: the button must say what the server would.
  let stopAsking = () => {}
  onShow(() => {
    void plan.run(plan.value !== undefined)
    stopAsking = page.every(30_000, () => plan.value && plan.run(true))
  })
  onHide(() => stopAsking())

  /** Many links name only the class, which knows its studio itself. */
  const hallId = computed(
    () => knownId(givenHall) ?? (plan.value && (knownId(plan.value.hall_id) ?? knownId(store.hallId))),
  )

  /** What didn't come, such as on the underground, is asked for again with every answer about the class. */
  function askForMissing() {
    const { class_instruction, coach_id } = plan.value ?? {}
    if (hallId.value && isMissing(studio)) void studio.run(hallId.value)
    if (class_instruction && isMissing(notes)) void notes.run(class_instruction)
    if (coach_id && isMissing(comments)) void comments.run(coach_id)
  }
  const isMissing = ({ value, busy }: { value: unknown; busy: boolean }) => !value && !busy
  watch(
    () => plan.value,
    (found) => {
      if (found) adoptMode(found)
      askForMissing()
    },
    { immediate: true },
  )
  // The booking's result says where to go.
  watch(
    () => studio.value,
    (hall) => storage.set('address', hall?.address ?? ''),
    { immediate: true },
  )

  const share = computed((): ShareDetail | undefined => {
    if (!plan.value) return
    const query = `id=${plan.value.id}&hall_id=${hallId.value}`
    return {
      name: plan.value.course_name,
      preview_cover_url: plan.value.course_picture || toOssUrl(studio.value?.pictures?.[0]),
      page_url: `pages/course/detail/index?${query}`,
      qr_url: `${appConfig.baseUrl}course?${query}`,
    }
  })
  return reactive({ plan, studio, notes, comments, share })
}
