import { bookingApi } from '@/api/BookingApi'
import type { AuthError } from '@/client/errors'
import { usePagedList } from '@/hooks/asking/use-paged-list'
import { toast, type Query } from '@/shell'

export const tabs: { title: string; status?: number }[] = [
  { title: '全部' },
  { title: '已预约', status: 20 },
  { title: '排队中', status: 10 },
  { title: '待评价', status: 40 },
]

/** The member's bookings of one tab, of the kind and studio that the page was opened for. */
export function useBookings({ mode = '', hall_id }: Query, status?: number) {
  return usePagedList((page) =>
    bookingApi.getBookingList({ page, size: 10, mode, status, hall_id }).catch((error: AuthError) => {
      if (error.isUnauthorized) toast('登录过期，请重新登录', { ms: 2000 })
      throw error
    }),
  )
}
