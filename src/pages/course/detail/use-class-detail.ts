/*
 * Loads one class and lets the rest follow from it. The plan is asked for at once; its arrival
 * starts the requests for notes and comments. The studio's id comes from the link, else from the
 * plan, else from the store, and a known id starts the studio's request. The studio's address goes
 * into storage, and stays empty there until the studio is known.
 */
import { computed, reactive, watch } from 'vue'
import { recordOf } from '@/api/answers'
import { hallCourseApi } from '@/api/HallCourseApi'
import { appConfig } from '@/config/app'
import type { ShareDetail } from '@/hooks/outside/share-card'
import { useLatest } from '@/hooks/asking/use-latest'
import { storage } from '@/shell'
import { useAppStore } from '@/store'
import { knownId } from '@/utils/ids'
import { toOssUrl } from '@/utils/pictures'
import { useClassMode } from '../course-mode'

/** A class with its studio, its coach's latest comments and what to know before it. */
export function useClassDetail(id: string, givenHall?: string) {
  const store = useAppStore()
  const plan = useLatest(() => hallCourseApi.courseDetail(id).then(recordOf))
  const studio = useLatest((hallId: string) => hallCourseApi.hallDetail(hallId).then(recordOf))
  const notes = useLatest((label: string) => hallCourseApi.banner(label))
  const comments = useLatest((coachId: number) => hallCourseApi.getComment(coachId, 2))

  void plan.run()

  /** Many links name only the class, which knows its studio itself. */
  const hallId = computed(
    () => knownId(givenHall) ?? (plan.value && (knownId(plan.value.hall_id) ?? knownId(store.hallId))),
  )

  useClassMode(() => plan.value)
  // A hall given by the link is known before this watcher exists, so without `immediate` its
  // studio would not be asked for.
  watch(hallId, (known) => known && studio.run(known), { immediate: true })
  watch(
    () => plan.value,
    (found) => {
      if (!found) return
      void notes.run(found.class_instruction ?? '')
      void comments.run(found.coach_id)
    },
  )
  // The booking's result says where to go.
  watch(
    () => studio.value,
    (hall) => storage.set('address', hall?.address ?? ''),
    { immediate: true },
  )

  // Worked out again when the studio arrives, because a class without a picture of its own borrows
  // the studio's first one.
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
