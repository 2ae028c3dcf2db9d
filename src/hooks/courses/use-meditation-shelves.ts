import { listOf } from '@/api/answers'
import { meditationApi, type MeditationGroupEntry } from '@/api/MeditationApi'
import { useLatest } from '../asking/use-latest'

/** What the studio puts on show of its audios. Each shelf is asked for by itself, when its page says so. */
export function useMeditationShelves() {
  const banners = useLatest(async () => (await meditationApi.getBanner())?.content ?? [])
  const newest = useLatest(async () =>
    listOf(await meditationApi.getList({ size: 3, sort: ['create_time', 'desc'] })),
  )
  const recommended = useLatest(async () => {
    const { id, name, items } = await meditationApi.getCollectionsItemsList({
      key: 'meditation_recommend',
      size: 5,
    })
    return { id, name, audios: listOf(items) }
  })
  const groups = useLatest(async () => {
    const { items } = await meditationApi.getGroup({ key: 'meditation_index' })
    return (await Promise.all((items ?? []).map(fillGroup))).filter(isKnown)
  })
  return { banners, recommended, newest, groups }
}

const isKnown = ({ type }: Pick<MeditationGroupEntry, 'type'>) => type === 'single' || type === 'group'

/** An entry is a list of audios or of albums; of either the first three show. */
async function fillGroup({ id, name, type }: MeditationGroupEntry) {
  const some = { id, size: 3 }
  return {
    id,
    name,
    type,
    audios:
      type === 'single' ? listOf((await meditationApi.getCollectionsItemsList(some))?.items).slice(0, 3) : [],
    albums:
      type === 'single' ? [] : listOf((await meditationApi.getCollectionsList(some))?.items).slice(0, 3),
  }
}
