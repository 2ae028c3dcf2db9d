/*
 * Feeds the page of the member's cards with two lists: the usable ones, paged and filtered by tab,
 * and the void ones. Mode and studio come from the page's address and stay fixed, while the tab
 * may change and reloads the usable cards. Both lists are asked for again when the page is shown
 * once more.
 */
import { computed, reactive, watch, type Ref } from 'vue'
import { listOf } from '@/api/answers'
import { courseCardApi } from '@/api/CourseCardApi'
import { hallCourseApi } from '@/api/HallCourseApi'
import { useLatest } from '@/hooks/asking/use-latest'
import { usePagedList } from '@/hooks/asking/use-paged-list'
import { onReshow, push, usePage } from '@/shell'
import { knownId } from '@/utils/ids'

/**
 * The tab's number is the index into this list. The first entry has no course_type, so it doesn't
 * filter by kind.
 */
export const tabs = [
  { title: '全部' },
  { title: '团课', course_type: 1 },
  { title: '私教课', course_type: 2 },
  { title: '小班课', course_type: 4 },
]

/** The member's usable cards by kind, of the mode and the studio that the page was opened for. */
export function useMyCards(tab: Ref<number>) {
  const { query } = usePage()
  const mode = query.mode ?? ''
  const hall_id = knownId(query.hall_id)

  const cards = usePagedList(async () => {
    // Read at each request and not once, so a reload after a change of tab asks for the new kind.
    const filter = { is_available: true, mode, course_type: tabs[tab.value]!.course_type }
    return listOf(
      await (hall_id
        ? hallCourseApi.newHaveCard({ ...filter, hall_id })
        : courseCardApi.newGetCardList(filter)),
    )
  })
  watch(tab, cards.reload)

  // Follows the mode but neither tab nor studio. As hasAny counts these too, a member whose cards
  // are all void still has some.
  const voidCards = useLatest(async () => listOf(await courseCardApi.getCardList(false, mode)))
  void voidCards.run()
  // The member may have bought a card meanwhile, or renewed one.
  onReshow(() => {
    void cards.refresh()
    void voidCards.run()
  })

  return reactive({
    cards,
    voidCards,
    hasAny: computed(() => Boolean(cards.items.length || voidCards.value?.length)),
    closeCard: () => push('/pages/users/course_card/close_card/index', { mode, hall_id: hall_id ?? '' }),
    // Without a known studio there is no list of its cards to open, so the general page for buying
    // is used.
    jumpBuyCard: () =>
      hall_id ? push('/pages/buyCard/list/index', { hall_id, mode }) : push('/pages/users/buyCard/index'),
  })
}
