import { computed, reactive, ref, watch } from 'vue'
import { activityApi } from '@/api/ActivityApi'
import { saysNothing } from '@/api/answers'
import type { ActivityPayParams, ActivityStage, StepAnswer } from '@/api/records/activities'
import type { FormValues } from '@/api/records/activity-forms'
import { needLogin } from '@/hooks/account/need-login'
import { tellRefusal } from '@/hooks/asking/failures'
import { doubts } from '@/hooks/trade/doubts'
import { toAppOrderData, useAppPayment } from '@/hooks/trade/use-app-payment'
import { useCharge } from '@/hooks/trade/use-charge'
import { push, toast, usePage } from '@/shell'
import { quietly } from '@/ums'
import { knownId } from '@/utils/ids'
import { hasForm, visibleFields } from '../form/fields'
import { useForm } from '../form/use-form'
import { aboutStep } from './flow'
import type { FlowState } from './use-flow'

/** A form goes out when the taps on its button have stopped for this long. */
const formDelay = 500
/** WeChat tells the server of a payment a little later than the app. */
const confirming = { asks: 30, every: 2000 }

/** After a form, paying is a step of its own. */
const onlySignsUp = (step?: ActivityStage) => step?.type === 'register' && hasForm(step)

/** What the main button of the step-flow page does: sign up, pay, begin the quiz. */
export function useSignUp(state: FlowState) {
  const page = usePage()
  const { standing } = state
  /** An invitation lets its holder in after sign-up has closed. */
  const privilege_code = page.query.privilege_code || undefined
  const flow = computed(() => standing.value?.flow)

  const form = useForm((values) => {
    const step = flow.value?.current
    return step && !standing.value?.answers ? visibleFields(step, values) : []
  })

  const charge = useCharge({
    wish: () => `activity ${state.ids.activity_id}`,
    kind: 'activity',
    where: { title: '活动订单', address: '/pages/users/order/activity_order/index' },
  })
  const { requestWechatPayment } = useAppPayment({ charge })
  const hasPaid = ref(false)
  /** The member has paid, and the flow doesn't know yet: nothing may be paid again. */
  const isConfirming = computed(() => hasPaid.value && !flow.value?.isSettled)

  watch(flow, (shown) => {
    if (shown?.isSettled && state.registrationId) doubts.settle('activity', state.registrationId)
  })

  let stopDelay = () => {}

  function submitStep() {
    const step = flow.value?.shown
    if (!step || isConfirming.value || !needLogin()) return
    if (step.type === 'answer') {
      const { activity_id } = state.ids
      return push('/pages/activity/single-player-answer/index', { activity_id, stage_id: step.stage_id })
    }
    if (!form.fields.length) return send(step, {})
    stopDelay()
    stopDelay = page.after(formDelay, () => {
      const values = form.submit()
      if (values) void send(step, values)
    })
  }

  const send = (step: ActivityStage, values: FormValues) =>
    (flow.value?.isFree ? register(values) : registerOrPay(step, values)).catch(tellRefusal)

  const register = (values: FormValues) =>
    charge.send({
      takesAtOnce: false,
      order: () => activityApi.register({ ...values, ...state.ids, privilege_code }),
      async onAnswer(answer) {
        adopt(answer)
        toast('报名成功')
        await standing.run()
      },
    })

  const registerOrPay = (step: ActivityStage, values: FormValues) =>
    charge.send({
      takesAtOnce: false,
      order() {
        const body = { ...values, ...aboutStep(state.ids, step), from: 'app' }
        return state.registrationId
          ? activityApi.handle(body)
          : activityApi.register({ ...body, privilege_code })
      },
      async onAnswer(answer) {
        adopt(answer)
        const reloaded = standing.run()
        if (!answer?.id && saysNothing(answer)) return reloaded
        const params = answer.data ?? answer
        if (onlySignsUp(step)) toast('提交成功')
        else if (params.prepayId && page.alive) await payWithWeChat(params as ActivityPayParams)
        await reloaded
      },
    })

  function adopt(answer: StepAnswer | undefined) {
    // A page that is gone must not announce its registration over that of the page on top.
    if (page.alive) state.registrationId ??= knownId(answer?.id)
  }

  async function payWithWeChat(params: ActivityPayParams) {
    hasPaid.value = await requestWechatPayment(toAppOrderData(params), state.registrationId)
    void askUntilConfirmed()
  }

  /** The return to the page has asked once. */
  async function askUntilConfirmed() {
    for (let asked = 0; asked < confirming.asks && isConfirming.value; asked++) {
      await page.wait(confirming.every)
      if (isConfirming.value) await quietly(standing.run)
    }
  }

  return reactive({ form, submitStep, isConfirming, busy: computed(() => charge.busy) })
}
