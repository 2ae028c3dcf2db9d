/*
 * Offers the actions on an application that was handed in: fill in the form again, withdraw, or go
 * on to the coach's workbench. `withdraw` and `openWorkbench` share one `useBusy`, and both leave
 * a member alone who has left the page meanwhile.
 */
import { listOf } from '@/api/answers'
import { coachApi } from '@/api/CoachApi'
import { memberApi } from '@/api/MemberApi'
import { applicationStates } from '@/api/records/coach-application'
import { useBusy } from '@/hooks/asking/use-busy'
import { dialog, push, replace, usePage } from '@/shell'
import { useApplication } from './use-application'

/** How the member's application stands, and the ways on from there. */
export function useApplicationStatus() {
  const page = usePage()
  const loaded = useApplication()
  const [busy, once] = useBusy()

  // Loads afresh instead of trusting the status on the page. A failed load counts as not in
  // review.
  async function isInReview() {
    await loaded.run()
    return !loaded.failed && loaded.value?.application?.status === applicationStates.inReview
  }

  const openForm = () => replace('/pages/privatecourse/apply/createcoach', { org_id: page.query.org_id })

  /** What is under review can only be changed by taking it back. */
  const withdraw = () =>
    once(async () => {
      const question = { title: '提示', content: '确认撤销本次申请重新提交？', confirmColor: '#00CCC3' }
      if (!(await dialog(question))) return
      await memberApi.withdraw()
      if (page.alive) await openForm()
    }, isInReview)

  const openWorkbench = () =>
    once(async () => {
      // The second entry is read only to learn whether there is a choice: exactly one organisation
      // opens directly, none or several lead to the login page.
      const [org, another] = listOf(await coachApi.getOrg())
      if (!page.alive) return
      if (org && !another) await push('/pages/coachmanage/index/index', { org_id: org.id })
      else await push('/pages/coachmanage/login/index')
    })

  return { loaded, busy, openForm, withdraw, openWorkbench }
}
