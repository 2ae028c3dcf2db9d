/*
 * Decides which studio a page works with: in mode '2' the one the server names for online classes,
 * otherwise the stored choice or, failing that, the first in the list. Each time the page is
 * shown, the choice is read again and a request goes out if its answer is still needed.
 */
import { computed, reactive, ref } from 'vue'
import { listOf } from '@/api/answers'
import { hallCourseApi } from '@/api/HallCourseApi'
import { useLatest } from '@/hooks/asking/use-latest'
import { onShow, storage } from '@/shell'
import { knownId, sameId } from '@/utils/ids'
import type { CourseMode } from '../course-mode'

/** The studio whose classes a page shows. The studio picker leaves the choice under "city_id". */
export function useStudio(mode: CourseMode, isTest: boolean) {
  const readChoice = () => knownId(storage.get<string | number>('city_id'))
  const choice = ref(readChoice())
  const studios = useLatest(() => hallCourseApi.cityList('').then(listOf))
  const online = useLatest(() => hallCourseApi.hallId({ type: isTest ? 'online-test' : 'online' }))

  const studio = computed(() => {
    const all = studios.value ?? []
    return all.find(({ id }) => sameId(id, choice.value)) ?? all[0]
  })

  onShow(() => {
    choice.value = readChoice()
    if (mode === '2') return online.value || online.run()
    // When the loaded list lacks the choice, `studio` is its first entry and the ids differ, so
    // the list is fetched again. Without a choice, a loaded list is enough.
    const isShown = !choice.value || sameId(studio.value?.id, choice.value)
    if (!studios.value || !isShown) return studios.run()
  })

  return reactive({
    studio,
    id: computed(() => knownId((mode === '2' ? online.value : studio.value)?.id)),
    /** There is no studio to choose. */
    none: computed(() => (mode === '2' ? online.answered && !online.value?.id : studios.value?.length === 0)),
    failed: computed(() => studios.failed || online.failed),
    retry: () => (mode === '1' ? studios.run() : online.run()),
  })
}
