import { settlementTypes } from '@/api/records/settlement'
import type { AccountRequest } from '@/api/records/workbench'
import type { AccountField } from '@/components/money/money'
import { mobilePattern } from '@/utils/member'

const cardPattern = /^[1-9](\d{15}|\d{18})$/
/** Old numbers have 15 digits; new ones name the century and end in a check sign. */
const identityPattern =
  /^(\d{8}(0\d|1[0-2])([0-2]\d|3[01])\d{3}|\d{6}(18|19|20)\d\d(0\d|1[0-2])([0-2]\d|3[01])\d{3}[\dx])$/i

interface Field extends AccountField {
  key: 'mobile' | 'name' | 'card_no' | 'bank' | 'id_card'
  /** The one kind of account that has it. */
  only?: number
  /** What a complaint calls it, when not by its label. */
  noun?: string
  pattern?: RegExp
}

const { flexible, corporate } = settlementTypes

const mobile: Field = {
  key: 'mobile',
  label: '手机号',
  only: flexible,
  pattern: mobilePattern,
  digits: true,
  maxlength: '11',
}
const others: Field[] = [
  { key: 'name', label: '账户名称' },
  { key: 'card_no', label: '银行卡号', pattern: cardPattern },
  { key: 'bank', label: '开户行', only: corporate },
  { key: 'id_card', label: '身份证', only: flexible, noun: '身份证号', pattern: identityPattern },
]

const ofKind = (fields: Field[], kind: number) => fields.filter(({ only }) => !only || only === kind)

export const fieldsOf = (kind: number) => ofKind([mobile, ...others], kind)

/** The first thing that is wrong with a form. The mobile stands first and is checked last. */
export function complaintAbout(form: AccountRequest, kind: number) {
  for (const { key, label, noun = label, pattern } of ofKind([...others, mobile], kind)) {
    const typed = form[key]
    if (!typed) return `请输入${noun}`
    if (pattern && !pattern.test(typed)) return `请输入正确的${noun}`
  }
}

/** The record without what its kind doesn't have. */
export const requestOf = (form: AccountRequest, type: string | undefined): AccountRequest => ({
  ...form,
  type,
  id_card: form.id_card || undefined,
  ...(Number(type) === flexible ? { bank: undefined } : { mobile: undefined }),
})
