/*
 * Answers the members' questions about groups: it checks rights and input, then hands the change
 * to `groups`, which does it and spreads the news. Rights come down to comparing numbers, the
 * asker's rank in the group against the rank that is needed or the ranks of those concerned. A
 * refusal is thrown by `deny`, so the code after a check runs only when the check has passed. The
 * one state kept here is the record of which ticket made which group.
 */
import { noticeKinds } from '../../src/platform/chat/codes.ts'
import { $TIM } from '../../src/platform/chat/constants.ts'
import type { GroupType } from '../../src/platform/chat/records.ts'
import type { Studio } from '../core.ts'
import type { Answers } from './answers.ts'
import { fieldList, fileAddress, text } from './content.ts'
import { groups, type Group } from './groups.ts'
import { deny } from './refusals.ts'
import { users } from './users.ts'

const { TYPES } = $TIM

const memberMadeTypes: GroupType[] = [TYPES.GRP_WORK, TYPES.GRP_PUBLIC, TYPES.GRP_MEETING]
/**
 * The order of the numbers carries the rules: a higher one may act on a lower one, and a
 * stranger's 0 lies below them all.
 */
const ranks = { [TYPES.GRP_MBR_ROLE_MEMBER]: 1, [TYPES.GRP_MBR_ROLE_ADMIN]: 2, [TYPES.GRP_MBR_ROLE_OWNER]: 3 }

/** 0 for a stranger. */
function rankIn({ members }: Group, userID: string) {
  const role = members.get(userID)?.role
  return role ? ranks[role] : 0
}

/**
 * A name of nothing but spaces is trimmed to an empty string and so refused.
 */
const groupName = (value: unknown) => text(value, 100).trim() || deny('badInput')

/** What members may do with groups. */
export function groupAnswers(studio: Studio) {
  const people = studio.use(users)
  const all = studio.use(groups)
  // Keyed by maker and ticket, so that a repeated request finds the group it made before.
  const madeBy = new Map<string, Group>()

  /** A work group is run by all its members, any other by its owner and admins. */
  function runBy(groupID: string, userID: string) {
    const group = all.need(groupID)
    // An ordinary member has rank 1, which is enough in a work group (1 >= 1) but not in a public
    // one (1 < 2).
    const needed = group.type === TYPES.GRP_WORK ? ranks.Member : ranks.Admin
    return rankIn(group, userID) >= needed ? group : deny('noRight')
  }

  return {
    /** Roles and custom fields are the server's to give: those in the list are passed over. */
    createGroup({ ticket, name, type, avatar, memberList, joinOption }, from) {
      const key = `${from} ${ticket}`
      if (!madeBy.has(key)) {
        // Invited ids are looked up before the group is opened, and the other input is checked
        // while the arguments for `open` are built. A refusal therefore leaves neither a group nor
        // a used ticket behind.
        const invited = memberList.map(({ userID }) => people.need(userID).userID)
        // A meeting is open whatever was asked. For the other types, any wish but free access
        // makes the group closed to applicants.
        const isOpen = joinOption === TYPES.JOIN_OPTIONS_FREE_ACCESS || type === TYPES.GRP_MEETING
        const group = all.open({
          groupID: `@TGS#${1001 + madeBy.size}`,
          name: groupName(name),
          type: memberMadeTypes.includes(type) ? type : deny('badInput'),
          avatar: fileAddress(avatar),
          joinOption: isOpen ? TYPES.JOIN_OPTIONS_FREE_ACCESS : TYPES.JOIN_OPTIONS_DISABLE_APPLY,
        })
        // Recording the group also moves the numbering on: with none recorded the next id ends in
        // 1001, with one it ends in 1002.
        madeBy.set(key, group)
        // The maker is admitted silently and before the others, so `add` passes over a maker who
        // is also on the invited list.
        all.admit(group.groupID, from, { role: TYPES.GRP_MBR_ROLE_OWNER })
        all.add(group, invited, from)
      }
      return { group: all.profileOf(madeBy.get(key)!, from) }
    },

    joinGroup({ groupID }, from) {
      const group = all.need(groupID)
      // Joining twice does nothing and is no error.
      if (group.members.has(from)) return
      if (group.joinOption === TYPES.JOIN_OPTIONS_DISABLE_APPLY) deny('closedGroup')
      // The newcomer is also the operator here, which is why `add` sends them no notice of an
      // invitation.
      if (group.joinOption === TYPES.JOIN_OPTIONS_FREE_ACCESS) return all.add(group, [from], from)
      // What remains is a group that needs permission: its owner and admins are told, and the
      // applicant stays outside.
      for (const userID of group.members.keys()) {
        if (rankIn(group, userID) >= ranks.Admin) all.notify(userID, noticeKinds.wantsToJoin, group, from)
      }
    },

    dismissGroup(groupID, from) {
      const group = all.need(groupID)
      // Not even its owner can dismiss a work group.
      if (rankIn(group, from) < ranks.Owner || group.type === TYPES.GRP_WORK) deny('noRight')
      all.dismiss(group, from)
    },

    getGroupProfile: ({ groupID }, from) => ({ group: all.profileOf(all.enter(groupID, from).group, from) }),

    updateGroupProfile({ groupID, name, avatar, notification }, from) {
      const group = runBy(groupID, from)
      // A field left out keeps its present value, while an empty string counts as given and goes
      // through the checks.
      const wanted = {
        name: name === undefined ? group.name : groupName(name),
        avatar: avatar === undefined ? group.avatar : fileAddress(avatar),
        notification: notification === undefined ? group.notification : text(notification, 400),
      }
      // Only real differences go on to `change`, so saving an unchanged form puts no tip into the
      // thread.
      const changed = Object.entries(wanted).filter(
        ([key, value]) => value !== group[key as keyof typeof wanted],
      )
      if (changed.length) all.change(group, Object.fromEntries(changed), from)
      return { group: all.profileOf(group, from) }
    },

    getGroupMemberList({ groupID, count, offset }, from) {
      // Pages follow the order of coming and hold at most 100: offset 100 with count 250 gives
      // members 101 to 200.
      const page = [...all.enter(groupID, from).group.members].slice(offset, offset + Math.min(count, 100))
      const memberList = page.map(([userID, { fields, ...membership }]) => ({
        ...people.profileOf(userID),
        ...membership,
        memberCustomField: fieldList(fields),
      }))
      return { memberList }
    },

    addGroupMember: ({ groupID, userIDList }, from) => all.add(runBy(groupID, from), userIDList, from),

    deleteGroupMember({ groupID, userIDList }, from) {
      const { group } = all.enter(groupID, from)
      if (userIDList.includes(from)) deny('removesOneself')
      const rank = rankIn(group, from)
      // The asker must stand strictly above everyone named: an admin (2) can remove a member (1)
      // but not another admin (2). Ids that aren't in the group have rank 0, pass this check and
      // are skipped by `remove`.
      if (rank < ranks.Admin || userIDList.some((userID) => rankIn(group, userID) >= rank)) deny('noRight')
      all.remove(group, userIDList, from)
    },
  } satisfies Partial<Answers>
}
