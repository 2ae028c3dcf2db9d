import { computed } from 'vue'
import { recordOf } from '@/api/answers'
import { offerState, type DiscountSingle, type OfferState } from '@/api/records/courses'
import { usePage } from '@/shell'
import { linkedQuery } from '@/utils/codes'
import { knownId } from '@/utils/ids'
import { useLatest, type Latest } from '../asking/use-latest'

/** How the member has come to a course, and who they are. */
export interface CourseVisit {
  /** From a gift pack. */
  isGift: boolean
  offer: OfferState
  isVip: boolean
}

/** The course that a page's address names, with the offer that it may name beside it. */
export function useOfferedCourse<Course extends { discount_single?: DiscountSingle | null }>(
  ask: (id: string | undefined, offerId: string) => Promise<Course>,
) {
  const { query } = usePage()
  const { id } = linkedQuery(query)
  let offerId = knownId(query.discount_single_id) ?? ''

  const course: Latest<Course | undefined> = useLatest(async () => {
    const answer = recordOf(await ask(id, offerId))
    if (answer && offerState(answer.discount_single) === 'none') offerId = ''
    return answer ?? course.value
  })

  const offer = computed(() => {
    const state = offerState(course.value?.discount_single)
    return offerId ? state : 'none'
  })
  return { course, offer, offerId: () => offerId, isGift: !!query.newMemberGift }
}
