import { computed, reactive, ref, shallowReactive, shallowRef } from 'vue'
import { isHost, isSeen, liveRole } from '@/api/records/rooms'
import { createLogger } from '@/utils/log'
import type { Mute } from '../protocol/commands'
import {
  absent,
  byRole,
  firstBesideCoach,
  isMember,
  type Participant,
  type Presence,
  type RoomUser,
} from '../protocol/users'
import type { IMService } from './im-service'
import type { TRTCService } from './trtc-service'
import type { Visit } from './use-visit'

const log = createLogger('Roster')

export type Roster = ReturnType<typeof useRoster>

/**
 * Who is in a room. Names and roles come from its chat group, presence from the engine. The two are kept apart and
 * joined for the page, so it doesn't matter which is heard of first.
 */
export function useRoster(visit: Visit, im: IMService, { engine, devices }: TRTCService) {
  const participants = shallowRef<Participant[]>([])
  const presence = shallowReactive(new Map<string, Presence>())
  const isLoaded = ref(false)
  const coachId = ref('')
  const otherId = ref('')

  function presenceOf(userID: string): Presence {
    if (userID !== visit.userId) return presence.get(userID) ?? absent
    return {
      online: true,
      isAudioAvailable: devices.localAudioMuteState,
      isVideoAvailable: devices.localVideoMuteState,
    }
  }

  const asUser = (one: Participant): RoomUser => ({
    ...one,
    ...presenceOf(one.userID),
    isOwn: one.userID === visit.userId,
  })
  const dataList = computed(() => participants.value.map(asUser))
  const find = (userID: string) => dataList.value.find((user) => user.userID === userID)

  /** Somebody new, or in a new role, puts all in the order of the roles. The coach is taken once and keeps the place. */
  async function load() {
    const read = await im.getRoomUserList()
    const fresh = read.filter(({ userID, userType }) => find(userID)?.userType !== userType)
    const kept = participants.value.filter((one) => !fresh.some(({ userID }) => userID === one.userID))
    if (fresh.length) participants.value = [...kept, ...fresh].sort(byRole)

    const all = participants.value
    coachId.value ||= all.find(({ userType }) => userType === liveRole.COACH)?.userID ?? ''
    otherId.value ||= firstBesideCoach(all, visit.userId)?.userID ?? ''
    isLoaded.value = true
  }

  /** Somebody who isn't known as expected is looked up: they may have come, or come back in another role, since. */
  async function meet(userID: string, isAsExpected = isSeen) {
    if (!isAsExpected(find(userID)?.userType)) await load().catch(log.warn)
    return find(userID)
  }

  function note(userID: string, change: Partial<Presence>) {
    presence.set(userID, { ...presenceOf(userID), online: true, ...change })
  }

  engine.on('onRemoteUserEnterRoom', (userId) => {
    note(userId, {})
    void meet(userId)
  })
  engine.on('onUserVideoAvailable', ({ userId, available }) => {
    note(userId, { isVideoAvailable: available })
    void meet(userId)
  })
  engine.on('onUserAudioAvailable', ({ userId, available }) => note(userId, { isAudioAvailable: available }))
  engine.on('onRemoteUserLeaveRoom', ({ userId }) => presence.delete(userId))

  return reactive({
    /** Everybody in the group, managers too. */
    dataList,
    memberList: computed(() => dataList.value.filter(isMember)),
    isLoaded,
    coachId,
    coach: computed(() => find(coachId.value)),
    /** The own user, who has no name and no role until the group has been read. */
    currentData: computed(
      () => find(visit.userId) ?? asUser({ userID: visit.userId, userType: '', isTrial: false }),
    ),
    isCoach: computed(() => coachId.value !== '' && coachId.value === visit.userId),
    /** Who has the place beside the coach. */
    otherId,
    otherData: computed(() => find(otherId.value)),

    load,
    meet,
    find,
    /** Of somebody who gives a command. */
    roleOf: async (userID: string) => (await meet(userID, isHost))?.userType ?? im.roleBeyondList(userID),
    /** The highest first; equals keep their order. */
    sortBy(rank: (user: RoomUser) => number) {
      const rankOf = ({ userID }: Participant) => rank(find(userID)!)
      participants.value = [...participants.value].sort((a, b) => rankOf(b) - rankOf(a))
    },
    /** Shows at once what the members' own phones are about to do. */
    markMuted(mute: Mute) {
      const change = mute === 'muteAudio' ? { isAudioAvailable: false } : { isVideoAvailable: false }
      for (const { userID } of participants.value.filter(isMember))
        if (presence.has(userID)) note(userID, change)
    },
    forgetPresence: () => presence.clear(),
  })
}
