import type { BranchCase, FieldValue, FormField, FormValues } from '@/api/records/activity-forms'
import { mobilePattern } from '@/utils/member'

export interface FieldOption {
  text: string
  value: string | number
}

/** A field as the form draws it. */
export interface Field extends Omit<FormField, 'options'> {
  key: string
  options: FieldOption[]
}

/** A step, or one case of its branch. */
interface Piece {
  form?: FormField[] | null
  form_branch?: FormField | null
  branch?: FormField | null
}

export const hasForm = (step: Piece) => Boolean(step.form?.length || step.form_branch)

export const isFileField = ({ type }: Field) =>
  ['attachments', 'image', 'video', 'audio', 'file'].includes(type ?? '')

/** `byPlace`: an option counts by its place in the list, not by its text. */
function prepare(field: FormField, byPlace = field.key === 'is_group'): Field {
  const texts = field.case?.map(({ value }) => value) ?? field.values ?? field.options ?? []
  const options = texts.map((text, place) => ({ text, value: byPlace ? place : text }))
  return { ...field, key: field.key || field.name, options }
}

function groupFields({ max_number }: Field): Field[] {
  const limit = max_number ? `，最大输入${max_number}名` : ''
  const text = { type: 'string', required: true, options: [] }
  return [
    { ...text, key: 'leader', name: '组长', placeholder: '请输入组长姓名' },
    { ...text, key: 'members', name: '组员', placeholder: `请输入组员姓名${limit}`, max_number },
  ]
}

const chosenCase = (field: Field, values: FormValues): BranchCase | undefined =>
  field.case?.[field.options.findIndex(({ value }) => value === values[field.key])]

/** The fields that a sign-up form shows: they follow from its tree and from what is chosen in it so far. */
export function visibleFields(piece: Piece, values: FormValues): Field[] {
  const own = (piece.form ?? []).flatMap((sent) => {
    const field = prepare(sent)
    const isGroup = field.key === 'is_group' && field.type === 'radio' && values.is_group === 1
    return isGroup ? [field, ...groupFields(field)] : field
  })
  const next = piece.form_branch ?? (piece.branch?.type ? piece.branch : undefined)
  if (!next) return own
  const branch = prepare({ ...next, type: 'form', required: true })
  return [...own, branch, ...visibleFields(chosenCase(branch, values) ?? {}, values)]
}

/** The extra fields of a work: a flat list. */
export const workFields = (fields: FormField[] | null | undefined) =>
  fields?.map((field) => prepare(field, false)) ?? []

const chosenBelow: Record<string, string[]> = { school_id: ['grade_id', 'class_id'], grade_id: ['class_id'] }

/** The keys whose values mean nothing once this field changes. */
export function dependentKeys(field: Field, fields: Field[]): string[] {
  if (!field.case) return chosenBelow[field.key] ?? []
  return fields.slice(fields.findIndex(({ key }) => key === field.key) + 1).map(({ key }) => key)
}

const patterns: Record<string, { pattern: RegExp; empty: string; wrong: string }> = {
  phone: { pattern: mobilePattern, empty: '手机号不能为空', wrong: '请输入正确的手机号码' },
  id_card: {
    pattern: /^[1-9]\d{5}(18|19|20)\d{2}(0[1-9]|1[0-2])(0[1-9]|[12]\d|3[01])\d{3}[\dXx]$/,
    empty: '身份证不能为空',
    wrong: '身份证格式错误',
  },
}

/** What is to be said under a field. The members of a group are looked at last, and told of by a toast. */
export function problemOf({ key, name, type, required }: Field, value: FieldValue | undefined) {
  if (key === 'members' || type === 'editor') return undefined
  const text = String(value ?? '')
  const rule = patterns[key]
  if (!text.trim()) return required ? (rule?.empty ?? `${name}不能为空`) : undefined
  return rule && !rule.pattern.test(text) ? rule.wrong : undefined
}

/** What the server is sent: the values of the fields that are shown, and the way taken through the branches. */
export function collect(fields: Field[], values: FormValues): FormValues {
  const sent: FormValues = {}
  for (const { key } of fields) {
    if (key === 'members')
      sent.members = memberNames(values.members)
        .filter((name) => name.trim())
        .join(',')
    else if (values[key] !== undefined) sent[key] = values[key]
  }
  const way = fields.flatMap((field) => chosenCase(field, values)?.stage_id ?? [])
  return way.length ? { ...sent, branch: way.join('-') } : sent
}

/** One for each line of the list, which has at least one. */
export const memberNames = (value: FieldValue | undefined) =>
  Array.isArray(value) ? value.map(String) : String(value ?? '').split(',')
