import { computed, reactive, ref, watch } from 'vue'
import { listOf } from '@/api/answers'
import { courseCardApi } from '@/api/CourseCardApi'
import { hallCourseApi } from '@/api/HallCourseApi'
import type { Hall } from '@/api/records/classes'
import type { Id } from '@/api/types'
import { appConfig } from '@/config/app'
import { needLogin } from '@/hooks/account/need-login'
import { noteFailure } from '@/hooks/asking/failures'
import { useLatest } from '@/hooks/asking/use-latest'
import { usePagedList } from '@/hooks/asking/use-paged-list'
import { onlineHall } from '@/hooks/online-hall'
import { onReshow, phone, push, storage, usePage } from '@/shell'
import { useAppStore } from '@/store'
import { knownId, sameId } from '@/utils/ids'
import { cardItem, packageItem, type ShopItem } from './shop-items'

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

  async function loadStudios() {
    const studios = listOf(await hallCourseApi.cityList(''))
    const studio = studios.find(({ id }) => sameId(id, storage.get<Id>('city_id'))) ?? studios[0]
    return { id: studio?.id, studio }
  }

  const seller = useLatest(async (): Promise<{ id?: Id; studio?: Hall }> => {
    if (givenHall) return { id: givenHall }
    if (!query.isTabs) return { id: await onlineHall() }
    return isStudio ? loadStudios() : { id: (await hallCourseApi.hallId({ type: 'online' })).id }
  })
  const hallId = computed(() => seller.value?.id)
  const tab = ref(0)

  /** Both kinds come at once: packages that came later would push the cards away from under the finger. */
  const list = usePagedList(async (): Promise<ShopItem[]> => {
    const hall_id = hallId.value
    const { cards, packages } = cardTabs[tab.value]!
    if (!hall_id) return []
    // Without packages the cards are sold alone, but none vanish that were there.
    const areCardsEnough = cards && !list.items.length
    const [packs, onSale] = await Promise.all([
      // The studio's own web page sells the packages.
      packages && appConfig.promotion_h5
        ? courseCardApi.promotionlist({ hall_id }).catch(areCardsEnough ? noteFailure : undefined)
        : undefined,
      cards && courseCardApi.getBuyCardList({ hall_id, ...cards }),
    ])
    const shop = { hallId: hall_id, bizId: query.biz_id, sellsByApple: phone.os === 'ios' && !isStudio }
    return [...listOf(packs ?? []).map(packageItem), ...listOf(onSale).map((card) => cardItem(card, shop))]
  })

  watch([hallId, tab], list.reload)
  const store = useAppStore()
  watch(() => store.isLogin, list.refresh)

  void seller.run()
  onReshow(async () => {
    // A class list that was opened above the shop has stored its own.
    storeMode()
    const before = hallId.value
    await seller.run()
    if (hallId.value === before) await list.refresh()
  })

  return reactive({
    isStudio,
    seller,
    tab,
    list,
    buyCardDetail: ({ address }: ShopItem) => needLogin() && push(address),
  })
}
