import { reactive } from 'vue'
import { watchStatuses, type WatchStatus } from '@/api/records/videos'
import { leaveState, type LeaveState, type Progress } from '@/components/players/leave-question'
import { backOrHome, onBackPress } from '@/shell'

type Button = 'close' | 'confirm'

/** The status that each button leaves with; the others stay. */
const leavesWith: Partial<Record<LeaveState, Partial<Record<Button, WatchStatus>>>> = {
  finished: { confirm: watchStatuses.completed },
  tooShort: { close: watchStatuses.abandoned },
  stash: { close: watchStatuses.abandoned, confirm: watchStatuses.watching },
}

/** Holds up every step back while a sitting is open, and asks what is to become of it. */
export function useLeaveGuard(options: {
  guards: () => boolean
  pause: () => void
  progress: () => Progress
}) {
  const guard = reactive({
    isAsking: false,
    progress: {} as Progress,
    /** What the member has chosen to leave with. */
    choice: undefined as WatchStatus | undefined,

    answer(button: Button) {
      if (!guard.isAsking) return
      guard.isAsking = false
      guard.choice = leavesWith[leaveState(guard.progress)]?.[button]
      if (guard.choice !== undefined) void backOrHome()
    },
  })

  onBackPress(() => {
    if (guard.choice !== undefined || !options.guards()) return false
    options.pause()
    guard.progress = options.progress()
    guard.isAsking = true
    return true
  })

  return guard
}
