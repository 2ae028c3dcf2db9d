import { playCodes, rentalNote, type PaymentVerifyResult } from '@/api/records/videos'

export const gateButtons = { login: '立即登录', pay: '确定', recharge: '立即充值', dismiss: '确定' }
export type GateAction = keyof typeof gateButtons

export interface GateNotice {
  title: string
  lines: string[]
  action?: GateAction
}

interface Standing {
  isLogin: boolean
  isFree?: boolean
  /** The last answer to the play check, and the words of a check that was refused since. */
  answer?: PaymentVerifyResult
  error?: string
}

/** What stands between a member and a video, and the one thing that they can do about it. */
export function gateNotice({ isLogin, isFree, answer, error }: Standing): GateNotice | undefined {
  if (!isLogin) return { title: '温馨提示', lines: [error || '您还没有登录，请登录后观看'], action: 'login' }

  const unlessFree = (action: GateAction) => (isFree ? undefined : action)
  const needsRecharge = answer?.code === playCodes.needsRecharge
  if (error) {
    // Never "pay": the member hasn't been told a price.
    const action = needsRecharge && !isFree ? 'recharge' : 'dismiss'
    return { title: '温馨提示', lines: [error], action }
  }

  if (!answer) return

  const title = '消费提醒'
  const price = `该视频需支付${answer.points}个视频点数`
  if (answer.code === playCodes.costsPoints) {
    return {
      title,
      lines: [price, `付费后观影有效期至：${answer.due_time ?? ''}`],
      action: unlessFree('pay'),
    }
  }
  if (needsRecharge) {
    return {
      title,
      lines: [`${price}，请先充值点数或天数后再观看。${rentalNote}`],
      action: unlessFree('recharge'),
    }
  }
  return { title, lines: [price] }
}
