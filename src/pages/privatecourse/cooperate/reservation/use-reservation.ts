/*
 * Gathers everything a reservation needs and hands it to the checkout, which prices it, and to the
 * order, which places it. The page's query fixes the course, while the start, length, venue,
 * address, point and remark are refs or computed values that checkout and order read through
 * getters, so they see the current choice. A login or the arrival of the member's point asks for
 * the course detail, and its answer in turn loads the venues or addresses that the mode needs.
 */
import { computed, ref, watch } from 'vue'
import { listOf } from '@/api/answers'
import { privateCourseApi } from '@/api/PrivateCourseApi'
import { classModes } from '@/api/records/coaching'
import { needLogin } from '@/hooks/account/need-login'
import { useLatest } from '@/hooks/asking/use-latest'
import { formatAddress, onShow, parseAddress, usePage } from '@/shell'
import { useAppStore } from '@/store'
import { memberPoint } from '../../member-point'
import { reservationProfile } from '../../paying/profiles'
import { useCheckout } from '../../paying/use-checkout'
import { useOrder } from '../../paying/use-order'
import { useClassTime } from './use-class-time'

const { online, atHome, inStore } = classModes

/** Reserves one of a coach's courses: when, where, and how it is paid. */
export function useReservation() {
  const page = usePage()
  const store = useAppStore()
  const { course_id = '', coach_id = '', hall_id = '', classMode } = page.query
  // Query values are text, so they are turned into numbers first. A missing or unknown mode
  // matches neither entry and counts as a class in store.
  const mode = [online, atHome].find((one) => one === Number(classMode)) ?? inStore
  const course = { course_id, coach_id, hall_id, class_mode: mode }

  const time = useClassTime(course)
  const point = ref<string>()
  const remark = ref('')

  async function loadStores() {
    const asked = { coach_id, start_at: time.start || undefined, member_point: point.value }
    return listOf(await privateCourseApi.coachstore(asked)).filter(({ status }) => status === 1)
  }
  const venues = useLatest(loadStores)
  const venueKey = ref<string>()
  // The choice is kept as a key and looked up in the latest list. A venue that a new start time
  // drops from that list becomes undefined, and `missing` asks for one again.
  const venue = computed(() => venues.value?.find(({ key }) => key === venueKey.value))

  const loadAddresses = () => privateCourseApi.addresslist(point.value).then(listOf)
  const addresses = useLatest(loadAddresses)
  const addressId = ref<number>()
  const address = computed(() => addresses.value?.find(({ id }) => id === addressId.value))

  const checkout = useCheckout(reservationProfile, {
    course: () => ({ ...course, date: time.date }),
    details: () => ({
      private_education_type: time.rate,
      store_address_key: venue.value?.key,
      member_address_id: address.value?.id,
    }),
    memberPoint: () => point.value,
    isOnline: () => mode === online,
    takesCards: mode === online,
  })

  const rates = computed(() => checkout.detail.value?.course_info.duration_rate ?? [])
  // The standard length is preselected only while none is chosen, so a later answer doesn't
  // overwrite the member's choice. Where 1 isn't offered, nothing is selected and `missing` asks.
  watch(rates, () => time.rate === undefined && rates.value.includes(1) && time.chooseDuration(1))

  function missing() {
    if (!time.start) return '请选择上课时间'
    if (rates.value.length && time.rate === undefined) return '请选择上课时长'
    if (mode === inStore && !venue.value) return '请选择上课教室'
    if (mode === atHome && !address.value) return '请选择上课地址'
  }

  const order = useOrder(checkout, {
    start: () => time.start,
    remark: () => remark.value,
    missing,
    onRefused: time.renew,
    resultAddress: (order_id) =>
      formatAddress(parseAddress('pages/privatecourse/cooperate/result', { order_id, hall_id })),
    miniProgramPath: formatAddress(parseAddress(page.route, { course_id, hall_id, coach_id, classMode })),
  })

  function loadPlaces() {
    if (mode === inStore) void venues.run()
    if (mode === atHome) void addresses.run()
  }

  // The point usually comes after the first run, so the detail is asked for again with it. If the
  // phone gives no point, the ref stays undefined and no second run follows.
  watch([() => store.isLogin, point], () => store.isLogin && checkout.detail.run(), { immediate: true })
  watch(() => checkout.detail.value, loadPlaces)
  // Which venues are free depends on the start.
  if (mode === inStore) watch(() => time.start, loadPlaces)
  onShow(() => {
    if (!needLogin({ once: true }) || mode !== atHome) return
    // The address page may have added one, or moved the one that was priced.
    loadPlaces()
    // An unchanged id can now stand for another place, which the getters alone wouldn't show, so
    // the price is asked for explicitly, but not while an order is under way.
    if (address.value && !order.busy) void checkout.quote.askAgain()
  })
  void memberPoint().then((found) => (point.value = found))

  return { mode, time, venues, venue, venueKey, addresses, address, addressId, remark, checkout, order }
}

export type Reservation = ReturnType<typeof useReservation>
