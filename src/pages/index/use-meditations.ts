/*
 * Loads the sections of a tab, each through its own request, and reports whether the tab has
 * content or has lost it. The groups take two rounds: first the list of entries, then the contents
 * of each one. All sections but the last study start together; that one is left to the caller.
 */
import { computed, reactive } from 'vue'
import { homeApi } from '@/api/HomeApi'
import { meditationApi, type MeditationGroupEntry } from '@/api/MeditationApi'
import { rowsOf } from '@/hooks/asking/list-answer'
import { useLatest } from '@/hooks/asking/use-latest'
import { areLost } from './use-tab-visits'

/** The sections of the meditation tab. */
export function useMeditations() {
  const banners = useLatest(async () => (await meditationApi.getBanner()).content ?? [])
  const categories = useLatest(async () => rowsOf(await homeApi.videoTree({ type: 'meditation' })))
  const lastStudy = useLatest(async () => rowsOf(await homeApi.meditatelast()))
  const newest = useLatest(async () =>
    rowsOf(await meditationApi.getList({ size: 3, sort: ['create_time', 'desc'] })),
  )
  const recommended = useLatest(async () => {
    const { id, name, items } = await meditationApi.getCollectionsItemsList({
      key: 'meditation_recommend',
      size: 5,
    })
    return { id, name, audios: rowsOf(items) }
  })
  const groups = useLatest(async () => {
    const { items } = await meditationApi.getGroup({ key: 'meditation_index' })
    // Entries of other types are dropped before anything is asked for them. Promise.all keeps the
    // entries in their order, but a single failed request fails the whole section.
    return Promise.all((items ?? []).filter(isKnown).map(fillGroup))
  })

  // These sections also decide isLost, so a failed last study has no say in it.
  const sections = [banners, categories, recommended, newest, groups]

  return reactive({
    banners,
    categories,
    lastStudy,
    newest,
    recommended,
    groups,
    isFilled: computed(() => !!newest.value?.length),
    isLost: computed(() => areLost(sections)),
    load() {
      for (const section of sections) void section.run()
    },
  })
}

/**
 * The two types that fillGroup can fill; any other would come out with both lists empty.
 */
const isKnown = ({ type }: MeditationGroupEntry) => type === 'single' || type === 'group'

/** An entry is a list of audios or of albums; of either the first three show. */
async function fillGroup({ id, name, type }: MeditationGroupEntry) {
  // The size asks for three, and the slices below hold to that even if more come back.
  const some = { id, size: 3 }
  // Each entry costs one request: "single" asks for audios, "group" for albums. The other list is
  // an empty array, so both can be read without a check.
  return {
    id,
    name,
    type,
    audios:
      type === 'single' ? rowsOf((await meditationApi.getCollectionsItemsList(some)).items).slice(0, 3) : [],
    albums: type === 'group' ? rowsOf((await meditationApi.getCollectionsList(some)).items).slice(0, 3) : [],
  }
}
