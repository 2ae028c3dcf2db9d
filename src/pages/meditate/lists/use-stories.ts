/*
 * Lists stories page by page for the tapped category, or for the first one until a tap. The
 * categories are asked for again with each first page, and a login also sends a `getInfo` request
 * whose failure doesn't disturb the list.
 */
import { computed, ref, watch } from 'vue'
import { listOf } from '@/api/answers'
import type { MeditationCategory } from '@/api/MeditationApi'
import { mixVideoApi } from '@/api/MixVideoApi'
import { noteFailure } from '@/hooks/asking/failures'
import { usePagedList } from '@/hooks/asking/use-paged-list'
import { useAppStore } from '@/store'

/** The stories by their categories. The list holds those that were taken down too: a page may consist of them. */
export function useStories() {
  const store = useAppStore()
  const categories = ref<MeditationCategory[]>([])
  const tappedId = ref<number>()
  const chosenId = computed(() => tappedId.value ?? categories.value[0]?.id)

  const list = usePagedList(async (page) => {
    if (page === 1) {
      categories.value = listOf(await mixVideoApi.getClassification({ type: 2, tag: 'happiness_wisdom' }))
    }
    // `chosenId` is read after the categories have come, because without a tap it depends on them.
    // If there are none, the list is empty and no audios are asked for.
    return chosenId.value ? mixVideoApi.getAudioList({ page, size: 10, category_id: chosenId.value }) : []
  })

  function chooseCategory(id: number) {
    tappedId.value = id
    return list.replace()
  }

  watch(
    () => store.isLogin,
    (isLogin) => isLogin && mixVideoApi.getInfo().catch(noteFailure),
    { immediate: true },
  )

  return { categories, chosenId, list, chooseCategory }
}
