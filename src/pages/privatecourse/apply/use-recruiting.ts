import { computed, ref } from 'vue'
import { privateCourseApi } from '@/api/PrivateCourseApi'
import { useLatest } from '@/hooks/asking/use-latest'
import { onShow, push, withLoading } from '@/shell'

/** The two ways on from the introduction: to somebody who advises, and to the member's application. */
export function useRecruiting() {
  const application = useLatest(privateCourseApi.applydetail)
  const org = useLatest(privateCourseApi.matchedOrg)
  // Whoever comes back from the form may have applied.
  onShow(() => void application.run())
  void org.run()

  const hasApplied = computed(() => Boolean(application.value?.id))
  const openApplication = () =>
    push(`/pages/privatecourse/apply/${hasApplied.value ? 'detailcoach' : 'createcoach'}`, {
      org_id: org.value?.id || undefined,
    })

  const advisorPicture = ref('')
  const isAdvising = ref(false)
  async function consult() {
    const advisor = await withLoading('加载中', () => privateCourseApi.getCoachAdvisor(org.value?.id ?? ''))
    advisorPicture.value = typeof advisor === 'string' ? advisor : advisor?.image || advisor?.qrcode || ''
    isAdvising.value = advisorPicture.value !== ''
  }

  return { hasApplied, openApplication, advisorPicture, isAdvising, consult }
}
