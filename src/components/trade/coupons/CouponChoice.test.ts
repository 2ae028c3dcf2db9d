/*
 * Mounts the coupon choice under a parent that hands each choice back as the model value, as a
 * page would. Every tap opens the sheet by its button, ticks one row, then reads both the choice
 * and whether the sheet still stands.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { createApp, h, nextTick, ref, type SetupContext } from 'vue'
import type { MemberCoupon } from '@/api/records/coupons'
import CouponChoice from './CouponChoice.vue'

// A sheet opens only on a page; it is proven by the journeys.
vi.mock('../../BottomSheet.vue', () => ({
  // Draws nothing while closed, so the presence of ticks tells whether the sheet is open.
  default: ({ show }: { show: boolean }, { slots }: SetupContext) => show && slots.default?.(),
}))

const coupon = (member_coupon_id: number) => ({ member_coupon_id, type: 5, discount: 0.85 }) as MemberCoupon

test('one coupon or none: a choice closes the sheet, taking it back leaves it open', async () => {
  const chosen = ref<number>()
  const el = document.createElement('div')
  const app = createApp(() =>
    h(CouponChoice, {
      coupons: [coupon(1), coupon(2)],
      modelValue: chosen.value,
      'onUpdate:modelValue': (id?: number) => (chosen.value = id),
    }),
  )
  app.mount(el)
  onTestFinished(() => app.unmount())
  const ticks = () => el.querySelectorAll<HTMLElement>('[role=checkbox]')

  async function tap(index: number) {
    el.querySelector('button')!.click()
    // Waits until the rows are drawn; the discount 0.85 reads as 8.5折.
    await vi.waitFor(() => expect(el.textContent).toContain('8.5折'), 10_000)
    ticks()[index]!.click()
    await nextTick()
    return { chosen: chosen.value, isOpen: ticks().length > 0 }
  }
  expect(await tap(0)).toEqual({ chosen: 1, isOpen: false })
  expect(await tap(1)).toEqual({ chosen: 2, isOpen: false })
  // Ticking the chosen coupon again clears it, and the sheet stays for another pick.
  expect(await tap(1)).toEqual({ chosen: undefined, isOpen: true })
})
