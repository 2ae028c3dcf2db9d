import { ref, watch } from 'vue'

const gains = ref(0)

/** The member has bought or redeemed coupons: the pages below that list them load again. */
export const newCoupons = {
  tell: () => void gains.value++,
  onTold: (reload: () => unknown) => watch(gains, () => reload()),
}
