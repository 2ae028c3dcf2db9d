/*
 * Fetches a group's members page by page into one list, from which the listed ones, the admins and
 * the count are computed. The first page is asked for as soon as the composable is used.
 */
import { computed, reactive, shallowRef } from 'vue'
import { useBusy } from '@/hooks/asking/use-busy'
import { $TIM, $TUIKit, type GroupMember } from '@/platform/chat/im'
import type { ServiceError } from '@/platform/service'
import { dialog, toast } from '@/shell'
import { isListed } from './group-rules'

export async function fetchMembers(groupID: string, offset = 0) {
  const { data } = await $TUIKit.getGroupMemberList({ groupID, count: 100, offset })
  return data.memberList ?? []
}

/** The members of a group, a hundred at a time. A failure leaves the list as it is. */
export function useMembers(groupID: string) {
  const fetched = shallowRef<GroupMember[]>([])
  const listed = computed(() => fetched.value.filter(isListed))
  // Two loads side by side would read the same length and append the same page twice.
  const [, once] = useBusy()

  const loadMore = () =>
    once(async () => {
      // The offset counts hidden members too: with 100 fetched and 98 listed, the next page starts
      // at 100.
      const page = await fetchMembers(groupID, fetched.value.length).catch(() => [])
      fetched.value = [...fetched.value, ...page]
    })

  // The member leaves the list only after the server has agreed; a refusal shows its message
  // instead.
  async function remove({ userID, nick }: GroupMember) {
    if (!(await dialog({ content: `确定将“${nick || userID}”移出群聊？` }))) return
    await $TUIKit.deleteGroupMember({ groupID, userIDList: [userID] }).then(
      () => (fetched.value = fetched.value.filter((member) => member.userID !== userID)),
      ({ message }: ServiceError) => toast(message),
    )
  }

  void loadMore()
  return reactive({
    listed,
    admins: computed(() => listed.value.filter(({ role }) => role === $TIM.TYPES.GRP_MBR_ROLE_ADMIN)),
    /** The hidden ones included. */
    fetchedCount: computed(() => fetched.value.length),
    loadMore,
    remove,
  })
}
