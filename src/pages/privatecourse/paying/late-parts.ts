import { latePart } from '@/shell'

// They are drawn only once the course and the cards are known, so a page opens without their code.
export const WelfareWay = latePart(() => import('./WelfareWay.vue'))
export const PayWays = latePart(() => import('./PayWays.vue'))
export const OrderBar = latePart(() => import('./OrderBar.vue'))
