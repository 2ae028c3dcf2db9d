import { playCodes, rentalNote, type PaymentVerifyResult } from '@/api/records/videos'

export const gateButtons = {
  handleLogin: '立即登录',
  handleConfirm: '确定',
  handleRecharge: '立即充值',
  errorConfirm: '确定',
}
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
  verifyData?: PaymentVerifyResult
  errorMessage?: string
}

/** What stands between a member and a video, and the one thing that they can do about it. */
export function gateNotice({ isLogin, isFree, verifyData, errorMessage }: Standing): GateNotice | undefined {
  if (!isLogin)
    return { title: '温馨提示', lines: [errorMessage || '您还没有登录，请登录后观看'], action: 'handleLogin' }

  const unlessFree = (action: GateAction) => (isFree ? undefined : action)
  const needsRecharge = verifyData?.code === playCodes.needsRecharge
  if (errorMessage) {
    // It never pays: the member hasn't been told a price.
    const action = needsRecharge && !isFree ? 'handleRecharge' : 'errorConfirm'
    return { title: '温馨提示', lines: [errorMessage], action }
  }

  if (!verifyData) return

  const title = '消费提醒'
  const price = `该视频需支付${verifyData.points}个视频点数`
  if (verifyData.code === playCodes.costsPoints) {
    return {
      title,
      lines: [price, `付费后观影有效期至：${verifyData.due_time ?? ''}`],
      action: unlessFree('handleConfirm'),
    }
  }
  if (needsRecharge) {
    return {
      title,
      lines: [`${price}，请先充值点数或天数后再观看。${rentalNote}`],
      action: unlessFree('handleRecharge'),
    }
  }
  return { title, lines: [price] }
}
