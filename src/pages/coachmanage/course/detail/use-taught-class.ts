/*
 * Leads the coach through a class, one step at a time. The step is computed from the loaded plan
 * and the errand, and takeStep runs the matching function. A scan changes the errand, so signing
 * in falls due next; signing in or out ends in finish, after which no step is offered.
 */
import { computed, reactive, ref } from 'vue'
import { coachApi } from '@/api/CoachApi'
import { useBusy } from '@/hooks/asking/use-busy'
import { useLatest } from '@/hooks/asking/use-latest'
import { dialog, toast, usePage } from '@/shell'
import { currentOrg } from '../../current-org'
import { scanSignCode, signInCoach, tellInvalidCode } from '../../sign-in'
import { signStep } from './class-detail'

/** One class of the coach, and the one thing that is left to do for it. */
export function useTaughtClass() {
  const { id = '', sign_in, sign_out } = usePage().query
  const orgId = currentOrg()
  const [, once] = useBusy()
  const plan = useLatest(() => coachApi.getCourseDetail({ id }, orgId))
  void plan.run()

  const errand = reactive({ scanned: !!sign_in, signsOut: !!sign_out })
  /** Holds also when the class can't be loaded again afterwards. */
  const isDone = ref(false)
  const step = computed(() => (isDone.value ? undefined : signStep(plan.value ?? {}, errand)))

  async function scan() {
    const code = await scanSignCode()
    if (!code) return
    if (!code.member) return tellInvalidCode()
    await coachApi.memberSingIn({ qrcode_id: code.id }, orgId)
    toast('扫码成功')
    // Set only after the server has taken the code: if that call fails, the scan stays due.
    errand.scanned = true
  }

  async function signIn() {
    if (await signInCoach(plan.value!.id, orgId)) await finish('签到成功')
  }

  async function signOut() {
    if (!(await dialog({ title: '提示', content: '确认签出？' }))) return
    await coachApi.singOut({ id: plan.value!.id }, orgId)
    await finish('签出成功')
  }

  async function finish(words: string) {
    toast(words)
    // Set before the reload, so that a failed one can't offer the same step again.
    isDone.value = true
    await plan.run()
  }

  const steps = { scan, signIn, signOut }
  function takeStep() {
    const due = step.value
    // The check loads the class anew and holds only if the same step is still due, as the class
    // may have been signed elsewhere meanwhile.
    return due && once(steps[due], async () => (await plan.run()) && step.value === due)
  }
  return { plan, step, takeStep }
}
