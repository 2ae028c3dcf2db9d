import { computed, reactive, ref } from 'vue'
import type { FieldValue, FormValues } from '@/api/records/activity-forms'
import { toast } from '@/shell'
import { collect, dependentKeys, problemOf, type Field } from './fields'

/** What is typed into a `DynamicForm`. The page holds it, so it outlasts every reload of the form's fields. */
export function useForm(fieldsFor: (values: FormValues) => Field[]) {
  const values = ref<FormValues>({})
  const fields = computed(() => fieldsFor(values.value))
  /** By key: what the last submit found, until the field is changed. */
  const problems = ref<Record<string, string | undefined>>({})

  function set(field: Field, value: FieldValue | undefined) {
    if (values.value[field.key] === value) return
    for (const key of [field.key, ...dependentKeys(field, fields.value)]) {
      delete values.value[key]
      delete problems.value[key]
    }
    if (field.key === 'is_group') problems.value = {}
    values.value[field.key] = value
  }

  /** The values to send; nothing when the member has been shown what is wrong. */
  function submit(): FormValues | undefined {
    problems.value = Object.fromEntries(
      fields.value.map((field) => [field.key, problemOf(field, values.value[field.key])]),
    )
    if (Object.values(problems.value).some(Boolean)) return
    const sent = collect(fields.value, values.value)
    if (sent.members !== '') return sent
    toast('请填写组员')
  }

  return reactive({ values, fields, problems, set, submit })
}

export type Form = ReturnType<typeof useForm>
