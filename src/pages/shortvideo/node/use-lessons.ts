/*
 * Loads a course and derives from it the current lesson, the one after it and whether the member
 * has joined; setting `id` moves them all.
 */
import { computed, reactive } from 'vue'
import { recordOf } from '@/api/answers'
import { shortVideoApi, type ShortVideoDetail } from '@/api/ShortVideoApi'
import type { Id } from '@/api/types'
import { useLatest, type Latest } from '@/hooks/asking/use-latest'
import { sameId } from '@/utils/ids'
import { isPaid } from '../course-rules'

/** A course's lessons, and the member's place among them. */
export function useLessons(courseId: string, firstId?: string) {
  // An answer without a record keeps the course that was there, so a reload can't empty the list.
  const course: Latest<ShortVideoDetail | undefined> = useLatest(
    async () => recordOf(await shortVideoApi.getDetail(courseId)) ?? course.value,
  )

  const place = reactive<{ id?: Id }>({ id: firstId })
  const nodes = computed(() => course.value?.nodes ?? [])
  // An unknown id gives -1, which becomes 0: `next` is then the second lesson.
  const index = computed(() =>
    Math.max(
      0,
      nodes.value.findIndex(({ id }) => sameId(id, place.id)),
    ),
  )

  return reactive({
    course,
    nodes,
    index,
    /** Without one that was asked for, the first. */
    id: computed({ get: () => place.id ?? nodes.value[0]?.id, set: (id) => (place.id = id) }),
    next: computed(() => nodes.value[index.value + 1]),
    isMember: computed(() => !!course.value?.practice && (!isPaid(course.value) || !!course.value.order)),
  })
}
