/*
 * Carries out the action that a member taps. `run` and `cancelPlaces` share one `once`, which is
 * also given isAsShown to compare the booking with a fresh one. Actions that alter the booking go
 * through `change`, which sends, tells the result and reloads; the others open a room, a chat or a
 * page. Two steps need the screen's help: the code to be scanned and the choice of how many
 * places, both told through `state`.
 */
import { reactive } from 'vue'
import { bookingApi } from '@/api/BookingApi'
import type { BookingOrder } from '@/api/records/bookings'
import { isRefusal } from '@/client/errors'
import { enterRoom } from '@/hooks/enter-room'
import { openChatConversation } from '@/hooks/open-chat-conversation'
import { useBusy } from '@/hooks/asking/use-busy'
import { dialog, push, toast, withLoading } from '@/shell'
import { currentItem } from '../booking'
import type { Action } from './actions'
import type { useBookingDetail } from './use-booking-detail'

/** Does what a member can do with a booking. */
export function useActions(booking: () => BookingOrder, detail: ReturnType<typeof useBookingDetail>) {
  const [, once] = useBusy()
  const state = reactive({
    /** The text of the code that a coach scans; undefined until it is asked for. */
    code: undefined as string | undefined,
    isShowingCode: false,
    /** Of several places the member says how many to give up. */
    isCounting: false,
  })

  async function change(send: () => Promise<unknown>, done: string) {
    await withLoading('', send).catch(async (error) => {
      // After a refusal it is known that nothing changed. After other errors the request may have
      // gone through, so the booking is fetched before the error goes on; throwing it skips the
      // toast and the reload.
      if (!isRefusal(error)) await look()
      throw error
    })
    toast(done)
    await detail.reload()
  }

  /** What shows stays when no answer comes. */
  const look = () => withLoading('', detail.booking.run)

  /** After a lost answer: a second try would give up a second place. */
  async function isAsShown() {
    // Must be taken before the look, which replaces the booking. With has_order 2, a lost
    // cancelling of one place leaves 1 on the server: 1 isn't 2, so the result is false. No answer
    // gives false too.
    const before = booking()
    const now = await look()
    return now?.has_order === before.has_order && currentItem(now)?.status === currentItem(before)?.status
  }

  // Modes 2 and 3 only fetch a code here; the sign-in itself happens when the coach scans it.
  // Other modes sign in directly and go on to the room, unless `change` throws.
  async function sign() {
    const { course_class_mode, hall_id } = booking()
    const { id, order_id } = currentItem(booking())!
    if (course_class_mode === 2 || course_class_mode === 3) {
      const code = await withLoading('', () => bookingApi.signqr({ order_id }, hall_id))
      state.code = code?.url ?? ''
      state.isShowingCode = true
    } else {
      await change(() => bookingApi.memberSignIn(id, hall_id), '签到成功')
      await enter()
    }
  }

  function enter() {
    const { name, coach_name, course_picture_url, course_detail } = booking()
    return enterRoom({
      room: course_detail.classroom_id,
      route: '/pages/room/user',
      query: { course_plan_id: course_detail.id, course_name: name },
      courseInfo: { ...course_detail, course_name: name, coach_name, thumb_url: course_picture_url },
      refreshProfile: true,
    })
  }

  // Company classes (type 3) end with a toast. With several places this only opens the counting,
  // and the request follows through cancelPlaces; with one place a dialog asks first. Status 20 is
  // worded as a booking, others as a request, such as a private class at 5.
  async function cancel() {
    const { type, has_order } = booking()
    if (type === 3) return toast('企业课预约无法取消', { ms: 3000 })
    if (has_order > 1) return void (state.isCounting = true)
    const word = currentItem(booking())?.status === 20 ? '预约' : '申请'
    if (await dialog({ content: `是否取消${word}？` })) await giveUp(1, `取消${word}成功`)
  }

  function giveUp(num: number, done: string) {
    const { hall_id } = booking()
    // Relies on there being an item; actionsOf offers nothing for a booking without one.
    const { order_id } = currentItem(booking())!
    return change(() => bookingApi.cancelBooking({ order_id, num }, hall_id), done)
  }

  async function leaveQueue() {
    // Read before the dialog, so what is sent belongs to the place the member was asked about.
    const { hall_id, total } = booking()
    const item_id = currentItem(booking())!.id
    if (!(await dialog({ content: '是否取消排队？' }))) return
    await change(() => bookingApi.cancelQueue({ item_id, total }, hall_id), '取消排队成功')
  }

  const openAppraisal = (type: 'submit' | 'view') =>
    push('/pages/order/appraise/index', { orderId: booking().id, type, hallId: booking().hall_id })

  const verbs: Record<Action, () => unknown> = {
    sign,
    appraise: () => openAppraisal('submit'),
    readAppraisal: () => openAppraisal('view'),
    discuss: () => openChatConversation(booking().course_detail.classroom_id),
    enter,
    cancel,
    leaveQueue,
  }
  // The functions are added to the reactive object itself, so a screen can both read and set its
  // flags.
  return Object.assign(state, {
    // Being async, it turns an error thrown at once by an action into a rejection, like those of
    // requests.
    run: (action: Action) => once(async () => verbs[action](), isAsShown),
    cancelPlaces: (num: number) => once(() => giveUp(num, '取消预约成功'), isAsShown),
  })
}
