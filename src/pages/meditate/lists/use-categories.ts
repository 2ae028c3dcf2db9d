/*
 * Loads the top categories, then the sub-categories of one, then the audios of the first
 * sub-category, each step waiting for the one before. `topId` moves at the tap, `listed` not until
 * the sub-categories have come, and the audio requests read `listed`. A login asks for the listed
 * audios again.
 */
import { reactive, ref, watch } from 'vue'
import { listOf } from '@/api/answers'
import { homeApi } from '@/api/HomeApi'
import { meditationApi, type MeditationAudio } from '@/api/MeditationApi'
import type { Id } from '@/api/types'
import { seenPart } from '@/hooks/asking/seen-part'
import { useLatest } from '@/hooks/asking/use-latest'
import { usePagedList, type GrowingList } from '@/hooks/asking/use-paged-list'
import { usePage } from '@/shell'
import { useAppStore } from '@/store'
import { knownId } from '@/utils/ids'

/** The categories in two levels, with the audios of the chosen one. */
export function useCategories() {
  const store = useAppStore()
  const topId = ref<Id | undefined>(knownId(usePage().query.c_id))
  /** Whose audios are listed. It moves only with the sub-categories, so that no page comes from another list. */
  const listed = ref<{ id: Id; category_id?: Id }>()

  const tops = useLatest(async () => listOf(await homeApi.videoTree({ type: 'meditation' })))
  const subs = useLatest(async (id: Id) =>
    listOf(await meditationApi.getMeditationCategoryList({ level: 2, id })),
  )
  const audios: GrowingList<MeditationAudio> = usePagedList((page) => {
    const part = audios.outdated ? { page, size: 10 } : seenPart(audios, page)
    return meditationApi.getList({ ...part, ...listed.value })
  })

  function list(id: Id, category_id?: Id) {
    listed.value = { id, category_id }
    void audios.replace()
  }

  async function chooseTop(id: Id) {
    topId.value = id
    const below = await subs.run(id)
    // An empty answer still lists the top category's audios, with no `category_id`. Without an
    // answer the former list stays.
    if (below) list(id, below[0]?.id)
  }

  function chooseSub(subId: Id) {
    // Takes the id from `listed` and not from `topId`, which may already name a category whose
    // sub-categories are still awaited.
    if (listed.value && subId !== listed.value.category_id) list(listed.value.id, subId)
  }

  async function load() {
    const found = await tops.run()
    // The id from the page's address comes before the first category. If the categories themselves
    // fail, neither is opened.
    const id = topId.value ?? found?.[0]?.id
    if (found && id) await chooseTop(id)
  }
  void load()

  watch(
    () => store.isLogin,
    () => listed.value && audios.refresh(),
  )

  return reactive({ tops, subs, audios, topId, listed, load, chooseTop, chooseSub })
}
