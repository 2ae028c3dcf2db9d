/*
 * Fills a user choice with the group's members and sends the chosen ids off to be added or
 * removed. The list is loaded at once and again after a login; confirming runs through `once` and
 * ends by leaving the page.
 */
import { afterLogin } from '@/hooks/account/after-login'
import { useBusy } from '@/hooks/asking/use-busy'
import { refusalCodes } from '@/platform/chat/codes'
import { $TUIKit } from '@/platform/chat/im'
import type { ServiceError } from '@/platform/service'
import { back, toast, usePage } from '@/shell'
import { useIm } from '@/ums'
import { useUserChoice } from '../use-user-choice'
import { fetchMembers } from './use-members'

/** Adds people to the page's group, or removes some of its members. */
export function useMemberChange() {
  const page = usePage()
  const { type, groupID = '' } = page.query
  const isAdding = type === 'add'
  const choice = useUserChoice()
  const [, once] = useBusy()

  async function load() {
    await useIm().loginSettled()
    const members = await fetchMembers(groupID).catch(() => [])
    // Keeps whoever isn't among the fetched members, such as people found by their id. After a
    // failed fetch there are no members to compare with, so the whole list stays.
    const found = choice.users.filter((user) => !members.some(({ userID }) => userID === user.userID))
    choice.users.splice(
      0,
      Infinity,
      ...members.map((member) => ({ ...member, isChosen: false, isInGroup: isAdding })),
      ...found,
    )
  }

  async function confirm() {
    if (!choice.chosen.length) return toast('请选择相关用户')
    const change = { groupID, userIDList: choice.chosen.map(({ userID }) => userID) }
    if (isAdding) {
      // When adding fails, the page stays open with its choice, ready for another try.
      if (!(await $TUIKit.addGroupMember(change).catch(() => undefined))) return
    } else {
      $TUIKit.deleteGroupMember(change).catch(({ code }: ServiceError) => {
        if (code === refusalCodes.removesOneself) toast('不能删除自己', { icon: 'error' })
      })
    }
    if (page.alive) await back()
  }

  void load()
  afterLogin(load)
  return { isAdding, choice, confirm: () => once(confirm) }
}
