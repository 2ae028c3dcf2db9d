/*
 * Loads one work and then the flow of its activity, and derives from the two whether votes are
 * shown and may be given. The work is asked for at set-up, again when the member logs in on a page
 * with a stage, and after each vote, so that the count comes from the server. The card for sharing
 * is built from the same address values and leads back to this work.
 */
import { computed, reactive, watch } from 'vue'
import { activityApi } from '@/api/ActivityApi'
import type { VotedWork } from '@/api/records/activity-works'
import { competitionApi } from '@/api/CompetitionApi'
import type { Id } from '@/api/types'
import { needLogin } from '@/hooks/account/need-login'
import { tellRefusal } from '@/hooks/asking/failures'
import { useBusy } from '@/hooks/asking/use-busy'
import { useLatest } from '@/hooks/asking/use-latest'
import { shareCard } from '@/hooks/outside/share-card'
import { onShareCard, toast, usePage } from '@/shell'
import { useAppStore } from '@/store'
import { knownId } from '@/utils/ids'
import { isVotingOpen } from './work'

/** One work; opened for canvassing, with its votes and the way to give one. */
export function useWorkDetail() {
  const { query } = usePage()
  const store = useAppStore()
  const { activity_id = '', work_id = '' } = query
  const stage_id = knownId(query.stage_id)
  const isCanvassing = Boolean(query.is_share)

  const flow = useLatest((registrationId: Id) => activityApi.process(activity_id, registrationId))

  // The answer keeps part of its fields in info; both parts are laid flat, and where a name occurs
  // in both, info wins.
  async function askVotes(): Promise<Partial<VotedWork>> {
    const { info, ...top } = await activityApi.getVoteDetail({ work_id, activity_id, stage_id })
    return { ...top, ...info }
  }

  const work = useLatest(async (withVotes: boolean) => {
    if (!work_id) return
    const found = await (withVotes ? askVotes() : activityApi.getWorkById({ id: work_id, activity_id }))
    // An answer without an id counts as no work, and the flow isn't asked for either.
    if (!found.id) return
    // Whether there is a vote depends on how far the author has come, not on who looks.
    if (!flow.answered)
      void flow.run(knownId(query.user_id) ?? found.activity_user_id ?? store.activityUserId)
    return found as VotedWork
  })
  // The votes need a login and a stage; without them, or when nobody canvasses, the plain work is
  // loaded.
  void work.run(isCanvassing && store.isLogin && stage_id !== undefined)
  watch(
    () => store.isLogin,
    (isLogin) => isLogin && stage_id && work.run(true),
  )

  // A function, so that the title is read when the card is wanted, by which time the work may have
  // arrived.
  const card = () => ({
    title: work.value?.title ?? '',
    path: `/pages/activity/work-detail/index?${new URLSearchParams({
      activity_id,
      work_id,
      ...(isCanvassing && { is_share: 'true' }),
      ...(stage_id && { stage_id }),
    })}`,
  })
  onShareCard(card)
  const share = () => shareCard({ name: card().title, page_url: card().path })

  const showsVotes = computed(() => isCanvassing && flow.value !== undefined && isVotingOpen(flow.value))
  const mayVote = computed(() => showsVotes.value && stage_id !== undefined && !work.value?.isResult)

  const [busy, once] = useBusy()
  function vote() {
    if (!stage_id || !needLogin()) return
    return once(async () => {
      try {
        const { remaining } = await competitionApi.workVote({ activity_id, work_id, stage_id })
        toast(Number(remaining) ? `投票成功！还可以投${remaining}票` : '投票成功')
      } finally {
        // A vote whose answer was lost may have counted.
        await work.run(true)
      }
    }).catch((error: Error) => tellRefusal(error, error.message || '投票失败，请稍后重试'))
  }

  return reactive({ work, showsVotes, mayVote, busy, vote, share })
}
