/*
 * Keeps fetching the booking while `show` is true and sets `show` to false once the last item has
 * a sign_at. Looks start when the code opens, when the page shows again and through askAgain; the
 * last watch acts on what they bring.
 */
import { watch, type Ref } from 'vue'
import { bookingApi } from '@/api/BookingApi'
import type { BookingOrder } from '@/api/records/bookings'
import { useLatest } from '@/hooks/asking/use-latest'
import { onReshow, toast } from '@/shell'
import { askAgain } from './ask-again'
import { currentItem } from './booking'

/** While the member's code is shown, looks whether the coach has scanned it, and closes it then. */
export function closeWhenScanned(show: Ref<boolean>, { id, hall_id }: BookingOrder) {
  const latest = useLatest(() => bookingApi.getBookingDetail({ id, hall_id }))
  const look = () => void (show.value && latest.run())
  watch(show, look, { immediate: true })
  onReshow(look)
  askAgain(
    () => latest.value,
    (found) => show.value && !currentItem(found)?.sign_at,
    look,
  )
  // Watches the sign_at itself, so later answers with the same time don't toast again.
  watch(
    () => latest.value && currentItem(latest.value)?.sign_at,
    (signedAt) => {
      // An answer may come after the member closed the code; then there is no toast.
      if (!signedAt || !show.value) return
      show.value = false
      toast('签到成功')
    },
  )
}
