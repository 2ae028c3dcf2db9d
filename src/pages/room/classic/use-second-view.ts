import { reactive } from 'vue'
import { toast } from '@/shell'
import { isMember, refusalOf, type RoomUser } from '../protocol/users'
import type { ClassicRoom } from './use-classic-room'

/** Beside the coach a member sees one more person: the assistant, a fellow member, or whom they pick from the list. */
export function useSecondView({ roster, trtc }: ClassicRoom) {
  /** Until it has happened once, the first member to turn their camera on takes the view. */
  let initReplace = true
  /** The list was opened to pick somebody, not just to look. */
  let replaceMode = false

  async function autoFillSecondView(userId: string) {
    const user = await roster.meet(userId)
    const { otherData } = roster
    if (!initReplace || !user || !isMember(user) || userId === otherData?.userID) return
    if (otherData && !isMember(otherData)) return
    initReplace = false
    roster.otherId = userId
  }

  trtc.engine.on('onUserVideoAvailable', ({ userId, available }) => {
    if (available) void autoFillSecondView(userId)
  })

  const secondView = reactive({
    isListOpen: false,
    showMemberModal(toReplace: boolean) {
      replaceMode = toReplace
      secondView.isListOpen = true
    },
    replacementStaff(user: RoomUser) {
      if (!replaceMode) return
      const refusal = refusalOf(user, roster.coachId)
      if (refusal) return toast(refusal)
      roster.otherId = user.userID
      secondView.isListOpen = false
    },
  })
  return secondView
}
