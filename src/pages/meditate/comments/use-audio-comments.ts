import { until } from '@vueuse/core'
import { reactive, watch } from 'vue'
import { saysNothing, listOf } from '@/api/answers'
import { meditationApi } from '@/api/MeditationApi'
import { mixVideoApi } from '@/api/MixVideoApi'
import type { ShortVideoComment } from '@/api/ShortVideoApi'
import { needLogin } from '@/hooks/account/need-login'
import { isMissingIn } from '@/hooks/asking/is-missing-in'
import { seenPart } from '@/hooks/asking/seen-part'
import { useBusy } from '@/hooks/asking/use-busy'
import { usePagedList, type GrowingList } from '@/hooks/asking/use-paged-list'
import { useAppStore } from '@/store'
import { formatCommentTime } from '@/utils/comment-time'

export const studioName = '管理员'

const asShown = (comment: ShortVideoComment): ShortVideoComment => ({
  ...comment,
  user_name: comment.user_name || studioName,
  create_time: formatCommentTime(comment.create_time),
  replys: comment.replys?.map(asShown),
})

/** What listeners have written about an audio, and the member's own line. It asks once the audio is known. */
export function useAudioComments(audioId: () => number | undefined) {
  const store = useAppStore()
  const [, once] = useBusy()

  let size = 10
  const list: GrowingList<ShortVideoComment> = usePagedList(askComments, { unique: 'id' })
  async function askComments(page: number) {
    const answer = await meditationApi.getCommentList({
      source_id: audioId()!,
      ...seenPart(list, page, size),
    })
    return { ...answer, data: listOf(answer).map(asShown) }
  }

  /** A list that was whole is asked for with room for what has come since. */
  function loadAgain() {
    if (!list.more) size += 10
    return list.refresh()
  }

  async function send() {
    const answer = await mixVideoApi.commentCreate({ content: comments.text, source_id: audioId()! })
    if (saysNothing(answer)) return
    comments.text = ''
    void loadAgain()
  }

  const isStillDue = () =>
    isMissingIn(
      list,
      ({ user_name, content }) => user_name === store.userInfo.nickname && content === comments.text,
      () => (comments.text = ''),
      loadAgain,
    )

  const comments = reactive({
    list,
    isOpen: false,
    text: '',
    open() {
      comments.isOpen = true
      void loadAgain()
    },
    /** The list's end may be reached while it is being asked for again. */
    async more() {
      await until(() => list.busy).toBe(false)
      await list.loadMore()
    },
    async send() {
      if (comments.text && needLogin()) await once(send, isStillDue)
    },
  })

  // Who logs in sees their own praises.
  watch([audioId, () => store.isLogin], ([id]) => id && loadAgain(), { immediate: true })

  return comments
}

export type AudioComments = ReturnType<typeof useAudioComments>
