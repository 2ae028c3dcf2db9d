/*
 * Loads one of the member's cards for its page and opens the pages that lead on from it. The
 * card's answer names its studio, which is then fetched for the customer chat. Data for the next
 * page travels through heldInstallments and not through the address, so it is written before each
 * push and removed when this page is shown again.
 */
import { reactive } from 'vue'
import { recordOf } from '@/api/answers'
import { courseCardApi } from '@/api/CourseCardApi'
import { hallCourseApi } from '@/api/HallCourseApi'
import type { CourseCardDetail } from '@/api/records/course-cards'
import { useLatest } from '@/hooks/asking/use-latest'
import { useCustomerService } from '@/hooks/outside/use-customer-service'
import { heldInstallments } from '@/hooks/trade/cards/held-installments'
import { onReshow, push, usePage } from '@/shell'
import { wholeDays } from '@/utils/time'

/** The running period ends within two days, or has ended. */
export const isRenewalDue = ({ contract_status, contract_info }: CourseCardDetail) =>
  contract_status === 1 && wholeDays(Date.now(), contract_info?.end_date ?? '') < 2

/**
 * The plan must be written before the push, as the next page takes it from there. A
 * performance_price of zero or an empty one is left out of the address.
 */
export function openPlan({ installment_list, type, performance_price }: CourseCardDetail) {
  heldInstallments.write({ installment_list })
  return push('/pages/buyCard/detail/installment', {
    card_type: type,
    performance_price: performance_price || undefined,
  })
}

export function openRenewal(card: CourseCardDetail) {
  // cardInfo becomes the second argument of useRenewal, so its names follow the server's fields;
  // organization_id is renamed to org_id for that.
  const { renewal_info, installment_info, renewal_records, installments, course_card_spec_id, hall_id } = card
  const cardInfo = { course_card_spec_id, hall_id, org_id: card.organization_id }
  heldInstallments.write({ renewal_info, installment_info, renewal_records, installments, cardInfo })
  return push('/pages/users/course_card/detail/paydetail')
}

/** One of the member's cards, and the counsellor of its studio. */
export function useHeldCard() {
  const { id = '', org_id = '' } = usePage().query
  const { openCustomerServiceChat } = useCustomerService()

  const studio = useLatest((hallId: number) => hallCourseApi.hallDetail(hallId))
  const card = useLatest(async () => {
    const held = recordOf(await courseCardApi.getMemberCardDetail({ id, org_id }))
    // The studio is asked for without waiting, so the card shows as soon as it is there and a
    // failing studio doesn't hold it back. Without a card there is no studio to ask for.
    if (held) void studio.run(held.hall_id)
    return held
  })
  void card.run()

  // It may have been renewed meanwhile, also from another page that shows it.
  onReshow(() => {
    heldInstallments.remove()
    void card.run()
  })

  return reactive({
    card,
    // Reads the studio at the moment of the tap, so the value may still be undefined if its answer
    // hasn't come.
    openCustomerChat: () => openCustomerServiceChat(studio.value),
  })
}
