/*
 * Loads a booking whenever its page shows and derives from it the notes, the chat's state and the
 * actions. `load` fetches the booking; the watch then asks for notes and room, and the computed
 * values follow as each answer comes. If the booking can't be had, the page leaves by itself.
 */
import { computed, reactive, watch } from 'vue'
import { recordOf } from '@/api/answers'
import { bookingApi } from '@/api/BookingApi'
import { cloudRoomApi } from '@/api/CloudRoomApi'
import { hallCourseApi } from '@/api/HallCourseApi'
import { needLogin } from '@/hooks/account/need-login'
import { tellRefusal } from '@/hooks/asking/failures'
import { useLatest } from '@/hooks/asking/use-latest'
import { screen } from '@/platform/screen'
import { back, isOnTop, onShow, usePage } from '@/shell'
import { currentItem } from '../booking'
import { actionsOf } from './actions'

/** A booking with the notes for its class, and what can be done with it now. */
export function useBookingDetail({ id = '', hall_id = '' }) {
  const page = usePage()
  const booking = useLatest(async () => {
    try {
      return recordOf(await bookingApi.getBookingDetail({ id, hall_id }))
    } catch (error) {
      tellRefusal(error)
      // Thrown again so that the failure reaches `booking`, whose `failed` is read by load and
      // reload.
      throw error
    }
  })
  async function load() {
    await booking.run()
    // By the time of a failure the member may have gone elsewhere, and `back` would then close the
    // wrong page.
    if (booking.failed && isOnTop(page) && needLogin({ once: true })) void back()
  }
  const notes = useLatest((label: string) => hallCourseApi.banner(label))
  const room = useLatest((roomId: number) => cloudRoomApi.getRoomInfo(roomId))

  watch(
    () => booking.value,
    (found) => {
      if (!found) return
      const { class_instruction, classroom_type, classroom_id } = found
      if (class_instruction) void notes.run(class_instruction)
      // Only an attended class with a room needs its chat looked up.
      if (classroom_type && classroom_id && currentItem(found)?.status === 40) void room.run(classroom_id)
    },
  )

  onShow(({ first }) => {
    // A live class kept it on.
    if (!first) screen.keepOn(false)
    if (needLogin({ once: true })) void load()
  })

  // The expiry is in seconds, Date.now() in milliseconds. Without a room the product is NaN, and
  // the comparison gives false.
  const chatIsValid = computed(() => Number(room.value?.room_info?.im_group_expires) * 1000 > Date.now())
  return reactive({
    booking,
    notes: computed(() => (booking.value?.class_instruction && !notes.failed ? notes.value?.content : '')),
    actions: computed(() => (booking.value ? actionsOf(booking.value, chatIsValid.value) : [])),
    /** After a change the old state is no longer true: without an answer nothing is shown. */
    async reload() {
      await load()
      // A plain failed run leaves the last value in place, so it is cleared here; `actions` then
      // becomes empty.
      if (booking.failed) booking.value = undefined
    },
  })
}
