import type { CourseCardDetail } from '@/api/records/course-cards'
import { storage } from '@/shell'

export interface HeldInstallments extends Pick<
  CourseCardDetail,
  'installment_list' | 'renewal_info' | 'installment_info' | 'renewal_records' | 'installments'
> {
  cardInfo?: { course_card_spec_id: number; hall_id: number; org_id: number }
}

const key = 'installDetail'

/** What the page of a held card hands on of its contract: to the page of its plan, or to that of its renewal. */
export const heldInstallments = {
  read: () => storage.get<HeldInstallments>(key),
  write: (record: HeldInstallments) => storage.set(key, record),
  remove: () => storage.remove(key),
}
