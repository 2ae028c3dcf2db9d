/*
 * Keeps the groups in one map by id and carries each change through to those it concerns. A change
 * usually takes three steps: the group object is altered in place, a tip goes into its thread, and
 * the members get their group lists anew. Notices take another way, into a person's own system
 * thread, so they also reach people who have no seat in the group. Membership and seat belong
 * together: `admit` gives both and `remove` takes both away.
 */
import { noticeKinds, tipKinds } from '../../src/platform/chat/codes.ts'
import { $TIM } from '../../src/platform/chat/constants.ts'
import type {
  GroupProfile,
  GroupRole,
  GroupType,
  JoinOption,
  Payloads,
} from '../../src/platform/chat/records.ts'
import type { Studio } from '../core.ts'
import { fieldList, type Fields } from './content.ts'
import { news } from './news.ts'
import { deny } from './refusals.ts'
import { takeSeat, type Thread } from './thread.ts'
import { threads } from './threads.ts'
import { users } from './users.ts'

const { TYPES } = $TIM

export interface Membership {
  role: GroupRole
  nameCard: string
  /** Unix seconds. */
  muteUntil: number
  fields: Fields
}

export interface Group {
  groupID: string
  name: string
  avatar: string
  type: GroupType
  joinOption: JoinOption
  notification: string
  fields: Fields
  /** By user id, in the order of their coming. */
  members: Map<string, Membership>
  thread: Thread
}

/**
 * Only the id and the name are required; `open` has defaults for the rest and makes members and
 * thread itself.
 */
type GroupFacts = Pick<Group, 'groupID' | 'name'> & Partial<Omit<Group, 'members' | 'thread'>>
type Tip = Payloads['TIMGroupTipElem']

/** The groups, and what happens to them. Who may make it happen is checked by the caller. */
export function groups(studio: Studio) {
  const people = studio.use(users)
  const talk = studio.use(threads)
  const { tell } = studio.use(news)
  const all = new Map<string, Group>()
  const doorkeepers: ((groupID: string, userID: string) => void)[] = []

  // It throws for an unknown id, so callers can use the result without a check.
  const need = (groupID: string) => all.get(groupID) ?? deny('noGroup')

  // The profile depends on who looks: `selfInfo` holds the viewer's own role and is undefined for
  // somebody outside the group.
  function profileOf(group: Group, userID: string): GroupProfile {
    const { groupID, name, avatar, type, joinOption, notification, fields, members } = group
    const role = members.get(userID)?.role
    return {
      groupID,
      name,
      avatar,
      type,
      joinOption,
      notification,
      memberCount: members.size,
      selfInfo: role && { userID, role },
      groupCustomField: fieldList(fields),
    }
  }

  // Sends the whole list of the member's groups, not the difference, so a group they have left
  // disappears by being absent.
  function tellGroups(userID: string) {
    const own = [...all.values()].filter(({ members }) => members.has(userID))
    tell(
      userID,
      'GROUP_LIST_UPDATED',
      own.map((group) => profileOf(group, userID)),
    )
    talk.tellList(userID)
  }

  const tellMembers = ({ members }: Group) => [...members.keys()].forEach(tellGroups)

  const tip = ({ thread }: Group, payload: Tip, isKept = true) =>
    talk.post(thread, payload.operatorID, { type: TYPES.MSG_GRP_TIP, payload }, { isKept })

  function notify(userID: string, operationType: number, { groupID, name }: Group, operatorID: string) {
    // The group's id and name are copied into the notice, which therefore stays readable after the
    // group is gone.
    const payload = { operationType, operatorID, groupProfile: { groupID, name } }
    talk.post(talk.noticesOf(userID), operatorID, { type: TYPES.MSG_GRP_SYS_NOTICE, payload })
  }

  /** Without a word to the others. Of somebody who is in already, only what is given changes. */
  function admit(groupID: string, userID: string, given: Partial<Membership> = {}) {
    const { members, thread } = need(groupID)
    // These defaults are for a newcomer. An admin admitted again with just a `nameCard` stays
    // admin, but a given `fields` object replaces the old one whole.
    const before = members.get(userID) ?? {
      role: TYPES.GRP_MBR_ROLE_MEMBER,
      nameCard: '',
      muteUntil: 0,
      fields: {},
    }
    members.set(userID, { ...before, ...given })
    // A seat that exists is left alone, so admitting somebody again doesn't touch what they have
    // read.
    takeSeat(thread, userID, groupID)
  }

  return {
    find: (groupID: string) => all.get(groupID),
    need,
    profileOf,
    admit,
    notify,

    /** Makes the group, unless it is there. */
    open(facts: GroupFacts): Group {
      const { groupID } = facts
      // For a group that is there already the given facts are ignored, and it comes back as it
      // stands.
      if (!all.has(groupID)) {
        all.set(groupID, {
          avatar: '',
          type: TYPES.GRP_MEETING,
          joinOption: TYPES.JOIN_OPTIONS_DISABLE_APPLY,
          notification: '',
          fields: {},
          ...facts,
          members: new Map(),
          thread: talk.openForGroup(groupID, (userID) => profileOf(need(groupID), userID)),
        })
      }
      return need(groupID)
    },

    /** Hears of somebody who asks for a group that they aren't in, and may open it and admit them. */
    onStranger: (doorkeeper: (typeof doorkeepers)[number]) => void doorkeepers.push(doorkeeper),

    /** The group, for one of its members alone. */
    enter(groupID: string, userID: string) {
      // The doorkeepers are asked both when the group is missing and when the person isn't in it.
      // The lookup comes after them, since one of them may just have opened the group.
      if (!all.get(groupID)?.members.has(userID)) doorkeepers.forEach((ask) => ask(groupID, userID))
      const group = need(groupID)
      return { group, own: group.members.get(userID) ?? deny('notInGroup') }
    },

    /** Custom fields change all the time in a live class: their tip stands in no history. */
    setFields(groupID: string, fields: Fields, operatorID: string) {
      const group = need(groupID)
      // New fields are merged over the old, but the tip names only the new ones: `{a, b}` given a
      // new `b` keeps `a`, and the tip lists `b` alone.
      group.fields = { ...group.fields, ...fields }
      const newGroupProfile = { groupCustomField: fieldList(fields) }
      tip(group, { operationType: tipKinds.profileChanged, operatorID, newGroupProfile }, false)
    },

    change(
      group: Group,
      changed: Partial<Pick<Group, 'name' | 'avatar' | 'notification'>>,
      operatorID: string,
    ) {
      // The object is altered in place, so whoever holds this group sees the new values.
      Object.assign(group, changed)
      tip(group, { operationType: tipKinds.profileChanged, operatorID, newGroupProfile: changed })
      tellMembers(group)
    },

    add(group: Group, userIDs: string[], operatorID: string) {
      // Duplicates and present members drop out first: for 7, 7 and 9, with 9 already in, only 7
      // is added. All profiles are looked up before anybody is admitted.
      const memberList = [...new Set(userIDs)].filter((id) => !group.members.has(id)).map(people.need)
      if (!memberList.length) return
      for (const { userID } of memberList) {
        admit(group.groupID, userID)
        if (userID !== operatorID) notify(userID, noticeKinds.invited, group, operatorID)
      }
      // Posted after the admissions, when the newcomers already have their seats.
      tip(group, { operationType: tipKinds.joined, operatorID, memberList })
      tellMembers(group)
    },

    remove(group: Group, userIDs: string[], operatorID: string) {
      const memberList = userIDs.filter((id) => group.members.has(id)).map(people.profileOf)
      if (!memberList.length) return
      // The tip goes out while those removed still have their seats; the loop below takes them
      // away.
      tip(group, { operationType: tipKinds.removed, operatorID, memberList })
      for (const { userID } of memberList) {
        group.members.delete(userID)
        group.thread.seats.delete(userID)
        notify(userID, noticeKinds.removed, group, operatorID)
        // They are no longer in `members`, so `tellMembers` would miss them and each is told here.
        tellGroups(userID)
      }
      tellMembers(group)
    },

    dismiss(group: Group, operatorID: string) {
      // The group leaves the map first, so the lists sent at the end no longer contain it. Its
      // `members` map stays filled, because it still says whom to tell.
      all.delete(group.groupID)
      talk.closeForGroup(group.groupID)
      for (const userID of group.members.keys()) {
        if (userID !== operatorID) notify(userID, noticeKinds.dismissed, group, operatorID)
      }
      tellMembers(group)
    },
  }
}
