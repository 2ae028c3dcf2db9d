import { computed, reactive, ref } from 'vue'
import { saysNothing, listOf } from '@/api/answers'
import { hallCourseApi, type RedeemCoupon } from '@/api/HallCourseApi'
import type { Amount } from '@/api/types'
import { useBusy } from '@/hooks/asking/use-busy'
import { useLatest } from '@/hooks/asking/use-latest'
import { newCoupons } from '@/hooks/trade/new-coupons'
import { backOrHome, storage, toast, usePage } from '@/shell'
import { knownId } from '@/utils/ids'
import { inTenths } from '@/utils/money'

/** One coupon for the class that is being booked, or none. */
export function useCouponChoice() {
  const { hall_id, lim_type, active } = usePage().query
  const coupons = useLatest(() =>
    hallCourseApi.coupon({ hall_id, use_limit: knownId(lim_type) ?? null }, hall_id).then(listOf),
  )
  void coupons.run()
  newCoupons.onTold(coupons.run)

  const chosenId = ref(Number(active))
  const chosen = computed(() =>
    coupons.value?.find(({ member_coupon_id }) => member_coupon_id === chosenId.value),
  )

  const found = ref<{ coupon: RedeemCoupon; code: string }>()
  const [isRedeeming, once] = useBusy()

  return reactive({
    coupons,
    chosen,
    /** What the chosen coupon takes off the class: yuan, or its rate. */
    saving: computed(() => {
      const { type, discount } = chosen.value ?? { discount: 0 }
      if (type === 5) return `${inTenths(discount)}折`
      if (type === 4) return `￥${storage.get<Amount>('course_price') ?? 0}`
      return `￥${discount}${String(discount).includes('.') ? '' : '.00'}`
    }),
    toggle(id: number) {
      chosenId.value = chosenId.value === id ? -1 : id
    },
    /** The checkout takes the choice when it is shown again. */
    confirm() {
      storage.set('active', chosen.value?.member_coupon_id ?? -1)
      return backOrHome()
    },

    /** The coupon behind a code, to be looked at before it is redeemed. */
    found,
    isRedeeming,
    /** After a lost answer the list is asked first: the coupon may be there, and its code used up. */
    redeem: () =>
      once(async () => {
        const { coupon, code } = found.value!
        if (saysNothing(await hallCourseApi.redeem({ type: 1, redeem_code: code }, coupon.organization_id)))
          return
        toast('兑换成功')
        found.value = undefined
        newCoupons.tell()
      }, coupons.run),
  })
}
