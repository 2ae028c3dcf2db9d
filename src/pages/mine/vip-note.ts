import type { UserInfo } from '@/store'

interface VipNote {
  /** What stands before and after the number that matters. */
  text: string
  days?: number
  rest?: string
  /** Over, or nearly: the card asks for a renewal. */
  isDue: boolean
}

/** How long the VIP time still runs, in one line. */
export function vipNote({ vipTime, vip_effective_date }: UserInfo): VipNote {
  const days = vipTime ?? 0
  if (days > 4) return { text: `有效期至 ${vip_effective_date}`, isDue: false }
  if (days > 0) return { text: '您的会员将在', days, rest: '天后到期，请及时续费', isDue: true }
  if (days === 0) return { text: '您的会员已过期', isDue: true }
  return { text: '您的会员已过期', days: -days, rest: '天', isDue: true }
}
