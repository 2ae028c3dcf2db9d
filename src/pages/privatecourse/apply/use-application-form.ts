/*
 * Keeps the form of a coach's application, fills it from the saved one and sends it. The loaded
 * application flows through `formOf` into `form`, the page edits that, and `submit` sends it
 * through `bodyOf`. Whether it is sent as new or again depends on the latest status known, either
 * from loading or from the look after an unheard answer.
 */
import { ref, watch } from 'vue'
import { privateCourseApi } from '@/api/PrivateCourseApi'
import { applicationStates, type CoachApplication } from '@/api/records/coach-application'
import { useConsent } from '@/hooks/account/use-consent'
import { noteFailure } from '@/hooks/asking/failures'
import { useBusy } from '@/hooks/asking/use-busy'
import { useUpload } from '@/hooks/outside/use-upload'
import { media } from '@/platform/pictures/media'
import { dialog, replace, toast, usePage, withLoading } from '@/shell'
import { bodyOf, formOf, missingIn } from './application'
import { useApplication } from './use-application'

/** An application in one of these states is sent again; any other is a new one. */
const resent: unknown[] = [applicationStates.inReview, applicationStates.rejected]

/** Fills in an application, beginning with the earlier one, and hands it in. */
export function useApplicationForm() {
  const page = usePage()
  const loaded = useApplication()
  const form = ref(formOf())
  // The whole form is replaced once the saved application arrives, and is blank when there is
  // none.
  watch(
    () => loaded.value?.application,
    (saved) => (form.value = formOf(saved)),
  )

  async function pickAvatar() {
    const [file] = await media.pick({ kind: 'image', from: 'album' })
    if (!file) return
    const stored = await withLoading('上传中...', () => useUpload().upLoadFile(file, 'admin')).catch(
      noteFailure,
    )
    // Path and address are set together, so that the picture shown is the one that will be sent.
    if (stored) Object.assign(form.value, { avatar: stored.path, avatarUrl: stored.url })
  }

  /** The latest word on the application, once its sending has gone unheard. */
  let known: CoachApplication | undefined
  async function lookAgain() {
    known = await privateCourseApi.applydetail()
    return true
  }

  const consent = useConsent()
  const [busy, once] = useBusy()
  const submit = () =>
    once(async () => {
      // Consent, completeness and the member's word come in this order, and each of them can end
      // the attempt before anything is sent.
      if (!(await consent.ask())) return
      const missing = missingIn(form.value)
      if (missing) return toast(`请完善${missing}`)
      if (!(await dialog({ title: '提示', content: '是否提交申请' }))) return

      // `known` comes first because the loaded record may predate a sending whose answer was lost.
      // If that one was stored and is in review, the next attempt goes to `applyreapply` rather
      // than creating a second application.
      const isResent = resent.includes((known ?? loaded.value?.application)?.status)
      const send = isResent ? privateCourseApi.applyreapply : privateCourseApi.applycreate
      await withLoading('', () => send(bodyOf(form.value)))
      toast('提交成功', { ms: 2000 })
      // A member who left while it was being sent isn't pulled to the detail page.
      if (page.alive) await replace('/pages/privatecourse/apply/detailcoach', { org_id: page.query.org_id })
    }, lookAgain)

  return { loaded, form, pickAvatar, consent, busy, submit }
}
