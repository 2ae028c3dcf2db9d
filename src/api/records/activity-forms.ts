/** One field of a form that the server defines: for signing up, or beside a work. */
export interface FormField {
  /** The fields of a work may have none, and go by their name. */
  key?: string | null
  name: string
  /** The kind of control; one that the app doesn't know is a line of text. */
  type?: string | null
  required?: boolean | number | null
  placeholder?: string | null
  /** What there is to choose; the fields of a branch's case call it `options`. */
  values?: string[] | null
  options?: string[] | null
  /** A date with its time of day. */
  showTime?: boolean | number | null
  maxLength?: number | null
  /** The most members of a group. */
  max_number?: number | null
  /** Of a branch, whose type is "form". */
  case?: BranchCase[] | null
}

/** One way through a branch, with the fields and the further branch that it brings. */
export interface BranchCase {
  value: string
  stage_id: number
  form?: FormField[] | null
  branch?: FormField | null
}

export type FieldValue = string | number | (string | number)[]
export type FormValues = Record<string, FieldValue | undefined>

/** A school, one of its grades, or a class of that. */
export interface SchoolUnit {
  id: number
  name: string
}
