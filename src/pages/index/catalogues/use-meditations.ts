/*
 * Joins the shared meditation shelves with this tab's own categories and last study into one
 * reactive object. Loading starts the shelves and categories together without waiting, and the tab
 * counts as filled once the newest audios hold at least one entry.
 */
import { computed, reactive } from 'vue'
import { listOf } from '@/api/answers'
import { homeApi } from '@/api/HomeApi'
import { useLatest } from '@/hooks/asking/use-latest'
import { useMeditationShelves } from '@/hooks/courses/use-meditation-shelves'

/** The sections of the meditation tab. */
export function useMeditations() {
  const { banners, recommended, newest, groups } = useMeditationShelves()
  const categories = useLatest(async () => listOf(await homeApi.videoTree({ type: 'meditation' })))
  const lastStudy = useLatest(async () => listOf(await homeApi.meditatelast()))

  // The last study is left out, since it is run on its own at each return and not with the rest.
  const sections = [banners, categories, recommended, newest, groups]

  return reactive({
    banners,
    categories,
    lastStudy,
    newest,
    recommended,
    groups,
    isFilled: computed(() => !!newest.value?.length),
    load() {
      for (const section of sections) void section.run()
    },
  })
}
