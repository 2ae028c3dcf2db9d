// @unocss-include

/** Where a practice stands when the member wants to leave it. */
export interface Progress {
  /** Seconds practised in this session. */
  watchTime?: number
  /** It was taken up from a stash. The question is the same either way. */
  havePractice?: boolean
  /** The session counts as complete. */
  isEnd?: boolean
  /** Seconds below which a session is too short to be saved. */
  noticeTime?: number
  /** Too little was practised to unlock the next lesson. */
  isNextlock?: boolean
}

export type LeaveState = 'locked' | 'finished' | 'tooShort' | 'stash'

/** Which question is asked, and so what its two buttons mean to the player. */
export function leaveState({ watchTime = 0, noticeTime = 60, isEnd, isNextlock }: Progress): LeaveState {
  if (isNextlock) return 'locked'
  if (isEnd) return 'finished'
  return watchTime < noticeTime ? 'tooShort' : 'stash'
}

interface LeaveQuestion {
  icon: string
  title: string
  secondLine?: string
  info?: string
  close: string
  confirm: string
}

export const leaveQuestions: Record<LeaveState, LeaveQuestion> = {
  locked: {
    icon: 'i-ph-lock-key-duotone',
    title: '练习时长不足，无法解锁下一节',
    close: '结束练习',
    confirm: '继续练习',
  },
  finished: {
    icon: 'i-ph-seal-check-duotone',
    title: '确定结束练习并保存记录吗？',
    close: '取消',
    confirm: '确定',
  },
  tooShort: {
    icon: 'i-ph-hourglass-medium-duotone',
    title: '练习时间过短，无法保存记录',
    secondLine: '再坚持一下吧！',
    close: '结束练习',
    confirm: '再练一会',
  },
  stash: {
    icon: 'i-ph-bookmark-simple-duotone',
    title: '结束学习前，是否暂存学习进度？',
    info: '暂存进度会在当日清零，请及时练习',
    close: '不用了',
    confirm: '好的',
  },
}
