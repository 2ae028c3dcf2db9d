import { computed, reactive, ref, watch } from 'vue'
import { listOf } from '@/api/answers'
import { courseCardApi } from '@/api/CourseCardApi'
import { hallCourseApi } from '@/api/HallCourseApi'
import type { Hall } from '@/api/records/classes'
import type { Id } from '@/api/types'
import { appConfig } from '@/config/app'
import { needLogin } from '@/hooks/account/need-login'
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

  /** Until then a tap does nothing: the packages will push the cards down, away from under the finger. */
  const arePackagesKnown = ref(false)
  const isAtRest = () => arePackagesKnown.value || !cardTabs[tab.value]!.packages

  async function loadPromotionList() {
    if (!hallId.value || !cardTabs[tab.value]!.packages) return []
    try {
      // The studio's own web page sells them.
      if (!appConfig.promotion_h5) return []
      return listOf(await courseCardApi.promotionlist({ hall_id: hallId.value })).map(packageItem)
    } finally {
      arePackagesKnown.value = true
    }
  }

  async function loadBuyCardList() {
    const kind = cardTabs[tab.value]!.cards
    if (!hallId.value || !kind) return []
    const shop = { hallId: hallId.value, bizId: query.biz_id, sellsByApple: phone.os === 'ios' && !isStudio }
    const onSale = await courseCardApi.getBuyCardList({ hall_id: hallId.value, ...kind })
    return listOf(onSale).map((card) => cardItem(card, shop))
  }

  const packages = usePagedList(loadPromotionList)
  const cards = usePagedList(loadBuyCardList)
  const items = computed(() => [...packages.items, ...cards.items])
  const refreshLists = () => Promise.all([packages.refresh(), cards.refresh()])

  watch([hallId, tab], () => Promise.all([packages.reload(), cards.reload()]))
  const store = useAppStore()
  watch(() => store.isLogin, cards.refresh)

  void seller.run()
  onReshow(async () => {
    // A class list that was opened above the shop has stored its own.
    storeMode()
    const before = hallId.value
    await seller.run()
    if (hallId.value === before) await refreshLists()
  })

  return reactive({
    isStudio,
    seller,
    tab,
    items,
    isLoading: computed(() => packages.busy || cards.busy),
    /** Cards can be bought though the packages didn't come. */
    hasFailed: computed(() => cards.failed || (packages.failed && !items.value.length)),
    hasBothKinds: computed(() => packages.items.length > 0 && cards.items.length > 0),
    refreshLists,
    buyCardDetail: ({ address }: ShopItem) => needLogin() && isAtRest() && push(address),
  })
}
