import { activityApi } from '@/api/ActivityApi'
import { listOf } from '@/api/answers'
import { useLatest } from '@/hooks/asking/use-latest'
import { usePage } from '@/shell'
import { useAppStore } from '@/store'

/** The questions of the round that the page's address names, as the member answered them. */
export function useRoundResults() {
  const { stage_id = '', round = '' } = usePage().query
  const user_id = useAppStore().activityUserId
  const results = useLatest(async () => listOf(await activityApi.answerDetail({ stage_id, round, user_id })))
  void results.run()
  return results
}
