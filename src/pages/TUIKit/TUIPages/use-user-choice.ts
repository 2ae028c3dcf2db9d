/*
 * Keeps a list of people with a mark on each chosen one, and looks up further people by the id
 * that was typed. Callers may fill the list themselves; `chosen` follows from the marks.
 */
import { computed, reactive } from 'vue'
import { useBusy } from '@/hooks/asking/use-busy'
import { $TUIKit, type UserProfile } from '@/platform/chat/im'
import { toast } from '@/shell'

export interface Candidate extends UserProfile {
  isChosen: boolean
  isInGroup?: boolean
}

export type UserChoice = ReturnType<typeof useUserChoice>

/** People to choose from, to whom more are added by their id. */
export function useUserChoice() {
  const [isSearching, once] = useBusy()
  // Change this array in place, as `splice` and `push` do: `chosen` and `isListed` read this very
  // one.
  const users = reactive<Candidate[]>([])
  const isListed = (userID: string) => users.some((user) => user.userID === userID)

  async function lookUp() {
    const userID = choice.typed.trim()
    // Asked again after the answer, since the list may have changed meanwhile.
    if (!userID || isListed(userID)) return
    const answer = await $TUIKit.getUserProfile({ userIDList: [userID] }).catch(() => undefined)
    if (!answer) return
    const [found] = answer.data
    if (!found) {
      toast('搜索用户不存在', { icon: 'error' })
      // Cleared only when nobody has this id; after a failed request the text stays for another
      // try.
      choice.typed = ''
    } else if (!isListed(found.userID)) users.push({ ...found, isChosen: false })
  }

  const choice = reactive({
    typed: '',
    users,
    chosen: computed(() => users.filter(({ isChosen }) => isChosen)),
    isSearching,
    search: (): Promise<void> => once(lookUp),
    toggle: (user: Candidate) => void (user.isChosen = !user.isChosen),
  })
  return choice
}
