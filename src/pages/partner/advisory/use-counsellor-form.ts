import { computed, reactive, ref } from 'vue'
import { courseCardApi } from '@/api/CourseCardApi'
import { partnerApi } from '@/api/PartnerApi'
import { useBusy } from '@/hooks/asking/use-busy'
import { useLatest } from '@/hooks/asking/use-latest'
import { useSavedForm } from '@/hooks/asking/use-saved-form'
import { dialog, replace, toast, usePage, withLoading } from '@/shell'

export const joinAgreement = 'CRM_partner_join_agreement'

/** A member's one application to become a counsellor: the first, or a change of it. */
export function useCounsellorForm() {
  const page = usePage()
  const earlier = useLatest(partnerApi.counselordetail)
  void earlier.run()
  const fields = useSavedForm(() => {
    const { id, name, sex, birthday, introduce } = earlier.value ?? {}
    return {
      name: name ?? '',
      sex: sex ?? (id ? NaN : 0),
      birthday: birthday ?? '',
      introduce: introduce ?? '',
    }
  })
  const agrees = ref(false)

  const agreement = useLatest(() => courseCardApi.getArticleDetail(joinAgreement))
  void agreement.run()
  const agreementTitle = computed(() => agreement.value?.title ?? '')

  async function submit() {
    const { name, sex, birthday } = fields
    if (!name) return toast('请输入姓名')
    if (!birthday) return toast('请选择生日')
    if (!agrees.value) return toast(`请阅读并勾选${agreementTitle.value}`)
    if (sex !== 0 && sex !== 1) return toast('请选择性别')

    const { partner_id = '' } = page.query
    // Taken for a first application, a change would be refused.
    const { id, parent_id } = (await earlier.needed()) ?? {}
    // Any link may name another partner, and the form doesn't show whom.
    const changesTeam = partner_id && parent_id && String(parent_id) !== partner_id
    const question = { title: '更换邀请人', content: '提交后，您的申请将转到新邀请人的团队', confirm: '更换' }
    if (changesTeam && !(await dialog(question))) return

    const body = { ...fields, partner_id }
    // Else the answer could find another page on top, and take its place.
    await withLoading('', () =>
      id ? partnerApi.counselorupdate({ ...body, id }) : partnerApi.counselorcreate(body),
    )
    toast('创建成功')
    if (page.alive) await replace('/pages/partner/advisory/result', { isCreate: true })
  }

  /** A first application that has arrived unheard is there to be changed. */
  async function isKnown() {
    await earlier.run()
    return !earlier.failed
  }

  const [, once] = useBusy()
  return reactive({ fields, agrees, agreementTitle, submit: () => once(submit, isKnown) })
}
