import type { StageSize } from '@/api/records/rooms'
import type { RoomStore } from './room-store'

/** The coach always has one of the two stages. The other is the courseware's, unless a member is on show. */
export function onStage(
  stage: StageSize,
  { roomMode, showOtherUser, userPosition }: Pick<RoomStore, 'roomMode' | 'showOtherUser' | 'userPosition'>,
) {
  if (showOtherUser) return stage === userPosition ? 'member' : 'coach'
  const coursewareStage = roomMode === 'slide' ? 'large' : 'small'
  return stage === coursewareStage ? 'courseware' : 'coach'
}
