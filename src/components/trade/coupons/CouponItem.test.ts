/*
 * Mounts the coupon sheet with both its models held by the parent, so a tap's effect is read from
 * those two refs. Ticking a row sets the choice and closes; ticking the same row again clears it
 * without closing.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { createApp, h, nextTick, ref, type SetupContext } from 'vue'
import type { MemberCoupon } from '@/api/records/coupons'
import CouponItem from './CouponItem.vue'

// A sheet opens only on a page; it is proven by the journeys.
vi.mock('../../BottomSheet.vue', () => ({
  // The rows are drawn whether or not the sheet is shown, so openness can't be read from the page
  // here.
  default: (_: unknown, { slots }: SetupContext) => slots.default?.(),
}))

const coupon = (member_coupon_id: number) =>
  ({ member_coupon_id, type: 1, discount: '20.00' }) as MemberCoupon

test('one coupon or none: a choice closes the sheet, taking it back leaves it open', async () => {
  const show = ref(true)
  const chosen = ref<number>()
  const el = document.createElement('div')
  const app = createApp(() =>
    h(CouponItem, {
      list: [coupon(1), coupon(2)],
      show: show.value,
      modelValue: chosen.value,
      'onUpdate:show': (open: boolean) => (show.value = open),
      'onUpdate:modelValue': (id?: number) => (chosen.value = id),
    }),
  )
  app.mount(el)
  onTestFinished(() => app.unmount())

  async function tap(index: number) {
    // An earlier choice has closed the sheet, so each tap opens it first and lets the new props
    // arrive.
    show.value = true
    await nextTick()
    el.querySelectorAll<HTMLElement>('[role=checkbox]')[index]!.click()
    await nextTick()
    return [chosen.value, show.value]
  }
  expect(await tap(0)).toEqual([1, false])
  expect(await tap(1)).toEqual([2, false])
  expect(await tap(1)).toEqual([undefined, true])
})
