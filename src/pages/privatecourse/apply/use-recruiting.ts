import { computed, ref } from 'vue'
import { privateCourseApi } from '@/api/PrivateCourseApi'
import { mayPass } from '@/client/errors'
import { useLatest } from '@/hooks/asking/use-latest'
import { onShow, push, withLoading } from '@/shell'
import { quietly } from '@/ums'

/** Who is refused has none, such as a visitor. */
function orNone(error: unknown): undefined {
  if (mayPass(error)) throw error
}

/** The two ways on from the introduction: to somebody who advises, and to the member's application. */
export function useRecruiting() {
  const application = useLatest(privateCourseApi.applydetail)
  const org = useLatest(privateCourseApi.matchedOrg)
  // Whoever comes back from the form may have applied.
  onShow(() => void application.run())
  void org.run()

  const hasApplied = computed(() => Boolean(application.value?.id))
  /** The pages behind do without one. */
  const orgId = async () => (await quietly(org.needed).catch(() => undefined))?.id || undefined

  async function openApplication() {
    const org_id = await withLoading('', async () => {
      await application.needed().catch(orNone)
      return orgId()
    })
    await push(`/pages/privatecourse/apply/${hasApplied.value ? 'detailcoach' : 'createcoach'}`, { org_id })
  }

  const advisorPicture = ref('')
  const isAdvising = ref(false)
  async function consult() {
    const advisor = await withLoading('加载中', async () =>
      privateCourseApi.getCoachAdvisor((await orgId()) ?? ''),
    )
    advisorPicture.value = typeof advisor === 'string' ? advisor : advisor?.image || advisor?.qrcode || ''
    isAdvising.value = advisorPicture.value !== ''
  }

  return { hasApplied, openApplication, advisorPicture, isAdvising, consult }
}
