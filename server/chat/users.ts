import type { UserProfile } from '../../src/platform/chat/records.ts'
import { members, picture } from '../account/members.ts'
import type { Studio } from '../core.ts'
import { deny } from './refusals.ts'

/** Who can be written to: every member under their id, and whoever is added by name. */
export function users(studio: Studio) {
  const people = studio.use(members)
  const profiles = new Map<string, UserProfile>()

  function find(userID: string): UserProfile | undefined {
    if (profiles.has(userID)) return profiles.get(userID)
    const member = people.find(({ id }) => String(id) === userID)
    return member && { userID, nick: member.nickname, avatar: picture(member.avatar) }
  }

  return {
    find,
    need: (userID: string) => find(userID) ?? deny('noUser'),
    /** Also of somebody whose account is gone. */
    profileOf: (userID: string): UserProfile => find(userID) ?? { userID, nick: '', avatar: '' },
    set: (profile: UserProfile) => void profiles.set(profile.userID, profile),
  }
}
