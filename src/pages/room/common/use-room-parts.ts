/*
 * Builds the parts of one live class in the order in which they need each other: the visit, then
 * chat and engine, then the roster that joins the two. All share the one visit.
 */
import { reactive } from 'vue'
import type { RoomState } from '@/api/records/rooms'
import { createIMService } from './im-service'
import { useTRTCService } from './trtc-service'
import { useRoomChat } from './use-room-chat'
import { useRoomCountDown } from './use-room-count-down'
import { useRoster, type Roster } from './use-roster'
import { useVisit } from './use-visit'

export type RoomParts = ReturnType<typeof useRoomParts>

/** What every live class is made of. `offersTip`: who is asked to begin it when its time comes. */
export function useRoomParts(offersTip: (roster: Roster) => boolean) {
  // Comes first, as making a visit puts out the room opened before, ahead of any new use of the
  // engine.
  const visit = useVisit()
  const im = createIMService(visit)
  const trtc = useTRTCService(visit)
  const roster = useRoster(visit, im, trtc)
  return {
    visit,
    im,
    trtc,
    devices: trtc.devices,
    roster,
    chat: useRoomChat(visit, im),
    countDown: useRoomCountDown(visit, () => offersTip(roster)),
    roomState: reactive<RoomState>({ muteAudio: false, muteVideo: false, status: 0 }),
  }
}
