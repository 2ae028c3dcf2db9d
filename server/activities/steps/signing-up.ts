/*
 * Describes the sign-up form and the fee, and turns what a member sends into answers to keep.
 * Reading a form first gathers the fields along the chosen branches, then checks each one and
 * makes its value readable. The two steps have no handler: they end at times found on the
 * registration and its order.
 */
import type { ActivityStage, SignupAnswer } from '../../../src/api/records/activities.ts'
import type { FormField } from '../../../src/api/records/activity-forms.ts'
import { refuse } from '../../answers.ts'
import { serverTime, yuan } from '../../formats.ts'
import { schoolUnitName } from '../data/schools.ts'
import { stepOf, type Plan, type StepOf } from '../plan.ts'
import type { StepRules } from './rules.ts'

export const feeTitle = '报名费'

const termsOf = ({ cents, refundHours }: StepOf<'payment'>) => ({
  expense_type: { title: feeTitle, amount: yuan(cents) },
  options: {
    refund_time: refundHours,
    refund_remark: `活动开始前 ${refundHours} 小时可取消报名，费用原路退回；此后不再退款。`,
  },
})

/** The same for everybody, signed up or not. */
function describeSignUp(plan: Plan): Partial<ActivityStage> {
  const signUp = stepOf(plan, 'register')
  const fee = stepOf(plan, 'payment')
  return { form: signUp?.form, form_branch: signUp?.branch, payment: fee && termsOf(fee) }
}

export const register: StepRules<'register'> = {
  endsAt: ({ registration }) => registration.createdAt,
  describe: ({ plan }) => describeSignUp(plan),
}

export const payment: StepRules<'payment'> = {
  endsAt: ({ registration }) => registration.order?.paidAt,
  describe({ step, registration }) {
    const paidAt = registration.order?.paidAt
    return {
      ...termsOf(step),
      payment: paidAt ? { status: 1, completed_at: serverTime(paidAt) } : { status: 0 },
    }
  },
}

type Sent = Record<string, unknown>

/** The fields on the way that the member took through the branches. */
function fieldsAlong(form: FormField[], branch: FormField | null | undefined, sent: Sent): FormField[] {
  // The question that splits the form becomes required itself, followed by the fields of the case
  // chosen and then by any branch inside that case. Values are compared strictly, so 1 doesn't
  // choose a case with '1'. When no case matches, the walk ends after the question.
  if (!branch) return form
  const taken = branch.case?.find(({ value }) => value === sent[branch.key!])
  return [...form, { ...branch, required: true }, ...fieldsAlong(taken?.form ?? [], taken?.branch, sent)]
}

const groupFields: FormField[] = [
  { key: 'leader', name: '组长', required: true },
  { key: 'members', name: '组员', required: true },
]

/**
 * The key is looked at before the type. An `is_group` of 1 shows the second entry of `values`, a
 * key ending in `_id` shows the unit's name, and a list of a and b becomes a、b.
 */
function readable({ key, type, values }: FormField, value: unknown): SignupAnswer['value'] {
  if (key === 'is_group') return { label: values?.[Number(value)] }
  if (key?.endsWith('_id')) return { label: schoolUnitName(Number(value)) }
  if (type === 'image') return '已上传'
  return [value].flat().join('、')
}

/** What a sign-up says in the form's fields. It is refused when one that is required stays empty. */
export function readForm(plan: Plan, sent: Sent): SignupAnswer[] {
  const { form = [], branch } = stepOf(plan, 'register') ?? {}
  // Only the number 1 brings in the group's fields; the string '1' doesn't.
  const fields = [...fieldsAlong(form, branch, sent), ...(sent.is_group === 1 ? groupFields : [])]
  return fields.flatMap((field) => {
    const value = sent[field.key!]
    // 0 and false count as answers, while null, an empty string and an empty list don't. An
    // optional field left empty drops out of the result altogether.
    if (String(value ?? '')) return { key: field.key!, label: field.name, value: readable(field, value) }
    return field.required ? refuse(400, 'FIELD_REQUIRED', `${field.name}不能为空`) : []
  })
}
