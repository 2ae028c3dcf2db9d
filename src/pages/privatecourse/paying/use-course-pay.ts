/*
 * Joins a checkout and an order for a class whose terms come from the page address. The hall loads
 * on its own, and the checkout reads through functions what depends on it, so a late answer still
 * counts. The order takes its price and choice from the checkout, and the remark comes by way of
 * storage.
 */
import { computed, ref } from 'vue'
import { privateCourseApi } from '@/api/PrivateCourseApi'
import { hallModes } from '@/api/records/private-classes'
import { needLogin } from '@/hooks/account/need-login'
import { useLatest } from '@/hooks/asking/use-latest'
import { formatAddress, onShow, parseAddress, storage, usePage } from '@/shell'
import { formatTime, parseServerTime } from '@/utils/time'
import { coursePayProfile } from './profiles'
import { useCheckout } from './use-checkout'
import { useOrder } from './use-order'

/** Pays for a class whose length and start were chosen on the page before. */
export function useCoursePay() {
  const page = usePage()
  const { course_id = '', coach_id = '', hall_id = '', courseDate: start = '' } = page.query
  // A missing, zero or unreadable rate becomes 1.
  const rate = Number(page.query.private_education_type) || 1

  const hall = useLatest(() => privateCourseApi.hallDetail(hall_id))
  const isStudio = computed(() => hall.value?.class_mode === hallModes.studio)

  const checkout = useCheckout(coursePayProfile, {
    course: () => ({ course_id, coach_id, hall_id, date: formatTime(start) }),
    details: () => ({ private_education_type: rate }),
    isOnline: () => !isStudio.value,
    takesCards: true,
  })

  const remark = ref('')
  const order = useOrder(checkout, {
    start: () => start,
    remark: () => remark.value,
    resultAddress: (id) =>
      formatAddress(
        parseAddress('pages/privatecourse/result', { id, hall_id, class_mode: hall.value?.class_mode }),
      ),
  })

  const timeText = computed(() => {
    // 45 minutes at rate 1.5 are 67.5, rounded to 68: a class at 10:00 ends at 11:08.
    const minutes = Math.round((checkout.detail.value?.course_info.duration ?? 0) * rate)
    return `${start}~${formatTime(parseServerTime(start).getTime() + minutes * 60_000, 'HH:mm')}`
  })

  // What was written for another class.
  storage.remove('remark')
  page.onGone(() => storage.remove('remark'))
  void hall.run()
  onShow(() => {
    remark.value = storage.get('remark') ?? ''
    // Failed cards have no request of their own here: the detail is run again and brings them
    // along.
    const isWhole = checkout.detail.value && !checkout.cards.failed
    if (needLogin({ once: true }) && !isWhole) void checkout.detail.run()
  })

  return { hall, isStudio, timeText, remark, checkout, order }
}
