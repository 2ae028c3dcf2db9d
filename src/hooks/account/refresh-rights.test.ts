/*
 * Logs in a member who has VIP, then lets the server answer with a record that no longer mentions
 * it, and checks that the store drops the rights. Both ways of renewing the record,
 * `refreshRights` and `setUser` with the member's info, must pass the same check.
 */
import { expect, test } from 'vitest'
import { memberApi } from '@/api/MemberApi'
import { useAppStore } from '@/store'
import { ums } from '@/ums'
import { useLine } from '../../../tests/line'
import { member } from '../../../tests/studio'
import { refreshRights } from './refresh-rights'

test.each([
  ['the rights are asked for', refreshRights],
  ['the whole record is merged', async () => ums.authService.setUser(await memberApi.memberInfo())],
])('VIP that has ended counts no longer once %s', async (_, refresh) => {
  const line = useLine()
  await ums.authService.login(member(2))
  await refreshRights()
  // Shows that the rights were there first; without this the last check would also pass for a
  // member who never had them.
  expect(useAppStore().userInfo).toMatchObject({ isVip: true, isMeditationVip: true })

  // The new detail holds nothing but an id. Rights end by being absent from it, so a plain merge
  // over the old record would keep them.
  line.trouble = ({ path }) =>
    path === 'platform/member/member/detail' ? Response.json({ data: { id: 2 } }) : undefined
  await refresh()
  const { isVip, isMeditationVip, shortvideo_follow_course } = useAppStore().userInfo
  expect([isVip, isMeditationVip, shortvideo_follow_course]).toEqual([false, undefined, undefined])
})
