import { computed, reactive, ref, watch } from 'vue'
import { listOf } from '@/api/answers'
import { courseCardApi } from '@/api/CourseCardApi'
import { hallCourseApi } from '@/api/HallCourseApi'
import type { Hall } from '@/api/records/classes'
import type { Id } from '@/api/types'
import { noteFailure } from '@/hooks/asking/failures'
import { useLatest } from '@/hooks/asking/use-latest'
import { usePagedList } from '@/hooks/asking/use-paged-list'
import { onReshow, phone, storage, usePage } from '@/shell'
import { useAppStore } from '@/store'
import { knownId, sameId } from '@/utils/ids'
import { onlineHall } from '../online-hall'
import { cardItem, packageItem } from './shop-items'

export const cardTabs: { title: string; cards?: { course_type?: number }; packages?: true }[] = [
  { title: '全部', cards: {}, packages: true },
  { title: '团课', cards: { course_type: 1 } },
  { title: '私教课', cards: { course_type: 2 } },
  { title: '小班课', cards: { course_type: 4 } },
  { title: '套餐', packages: true },
]

/** What one studio sells: the one that the address names, the one that the member chose, or the online classes. */
export function useCardShop() {
  const { query } = usePage()
  const givenHall = knownId(query.hall_id)
  const usualMode = query.isTabs ? '1' : '2'
  const mode = query.mode || (givenHall ? undefined : usualMode)
  // A card's own page goes by the stored mode: both must show the same price.
  const shopMode = mode ?? storage.get<string>('course_mode')
  const storeMode = () => storage.set('course_mode', shopMode)
  const isStudio = shopMode === '1'
  storeMode()

  const seller = useLatest(async (): Promise<{ id?: Id; studio?: Hall }> => {
    if (givenHall) return { id: givenHall }
    if (!query.isTabs) return { id: await onlineHall() }
    if (!isStudio) return { id: (await hallCourseApi.hallId({ type: 'online' })).id }
    const studios = listOf(await hallCourseApi.cityList(''))
    const studio = studios.find(({ id }) => sameId(id, storage.get<Id>('city_id'))) ?? studios[0]
    return { id: studio?.id, studio }
  })
  const hallId = computed(() => seller.value?.id)

  const tab = ref(0)
  const items = usePagedList(async () => {
    const { cards, packages } = cardTabs[tab.value]!
    const hall_id = hallId.value!
    const shop = { hallId: hall_id, bizId: query.biz_id, sellsByApple: phone.os === 'ios' && !isStudio }
    const packsComing = packages && courseCardApi.promotionlist({ hall_id })
    const [packs, singles] = await Promise.all([
      // Cards can be bought though the packages didn't come.
      cards ? packsComing?.catch((error) => void noteFailure(error)) : packsComing,
      cards && courseCardApi.getBuyCardList({ hall_id, ...cards }),
    ])
    return [...listOf(packs).map(packageItem), ...listOf(singles).map((card) => cardItem(card, shop))]
  })
  watch([hallId, tab], () => hallId.value && items.reload())

  const refresh = () => hallId.value && items.refresh()
  const store = useAppStore()
  watch(() => store.isLogin, refresh)

  void seller.run()
  onReshow(async () => {
    // A class list that was opened above the shop has stored its own.
    storeMode()
    const before = hallId.value
    await seller.run()
    if (hallId.value === before) await refresh()
  })

  return reactive({ isStudio, seller, tab, items })
}
