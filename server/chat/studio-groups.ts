import { $TIM } from '../../src/platform/chat/constants.ts'
import { members } from '../account/members.ts'
import type { Studio } from '../core.ts'
import { groups } from './groups.ts'

const { TYPES } = $TIM

/** The studio's own five groups, open to all and run by its staff. `.env` tells the app the same ids. */
export function studioGroups(studio: Studio) {
  const { open, admit } = studio.use(groups)
  const owner = String(studio.use(members).demo.coach.id)
  for (const number of [1, 2, 3, 4, 5]) {
    const { groupID } = open({
      groupID: `@TGS#demo${number}`,
      name: '',
      type: TYPES.GRP_PUBLIC,
      joinOption: TYPES.JOIN_OPTIONS_FREE_ACCESS,
    })
    admit(groupID, owner, { role: TYPES.GRP_MBR_ROLE_OWNER })
  }
}
