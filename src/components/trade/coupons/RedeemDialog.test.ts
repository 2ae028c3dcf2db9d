/*
 * Holds back the answer to a coupon lookup, closes the dialog, and only then lets the answer come.
 * The find must still be reported, together with the code that was sent.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { createApp, h, nextTick, ref, type SetupContext } from 'vue'
import { hallCourseApi, type RedeemCoupon } from '@/api/HallCourseApi'
import RedeemDialog from './RedeemDialog.vue'

// A popup opens only on a page; it is proven by the journeys.
vi.mock('@/shell/Popup.vue', () => ({
  default: ({ show }: { show: boolean }, { slots }: SetupContext) => show && slots.default?.(),
}))

test('the code that was looked up is redeemed, though the dialog was put away meanwhile', async () => {
  let answer!: (found: RedeemCoupon) => void
  // The promise hands over its resolve function as it is made, so the test decides when the lookup
  // ends.
  vi.spyOn(hallCourseApi, 'searchRedeem').mockReturnValue(new Promise((resolve) => (answer = resolve)))
  const show = ref(false)
  const found = vi.fn()
  const el = document.createElement('div')
  const app = createApp(() =>
    h(RedeemDialog, { show: show.value, 'onUpdate:show': (open) => (show.value = open), onFound: found }),
  )
  app.mount(el)
  onTestFinished(() => app.unmount())

  show.value = true
  await nextTick()
  const field = el.querySelector('input')!
  field.value = 'XIHU15'
  // Setting a field's value from code fires no event, so the input event is sent by hand.
  field.dispatchEvent(new Event('input'))
  el.querySelector('form')!.dispatchEvent(new Event('submit'))
  // From here the dialog's content is no longer drawn, while the lookup is still open.
  show.value = false
  await nextTick()
  const coupon = { organization_id: 2 } as RedeemCoupon
  answer(coupon)
  await vi.waitFor(() => expect(found).toHaveBeenCalledWith(coupon, 'XIHU15'))
})
