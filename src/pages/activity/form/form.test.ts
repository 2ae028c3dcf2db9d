/*
 * Runs `useForm` and the field rules of `fields.ts` together, as a sign-up page does, with forms
 * from the demo server's data. `open` holds the step in a ref, so the fields are worked out again
 * whenever the step or a value changes. `fill` goes through `form.set`, which clears what hangs on
 * a changed field, and `submit` then gives the values to send or leaves the problems behind.
 */
import { expect, test } from 'vitest'
import { ref } from 'vue'
import type { FieldValue, FormField } from '@/api/records/activity-forms'
import { notices } from '@/shell/notices'
import { campusForm, retreatJourney } from '../../../../server/activities/data/forms'
import { problemOf, visibleFields } from './fields'
import { useForm } from './use-form'

function open(piece: { form?: FormField[]; form_branch?: FormField }) {
  const step = ref(piece)
  const form = useForm((values) => visibleFields(step.value, values))
  // The order of the keys counts: each field is looked up among those shown at that moment, so
  // `city` can be set only after `journey` has brought it.
  function fill(values: Record<string, FieldValue>) {
    for (const [key, value] of Object.entries(values))
      form.set(
        form.fields.find((field) => field.key === key)!,
        value,
      )
  }
  return { step, form, fill, keys: () => form.fields.map(({ key }) => key) }
}

test('a choice brings its fields, and another takes them and their values away', () => {
  const { form, fill, keys } = open({ form_branch: retreatJourney })
  expect(form.submit()).toBeUndefined()
  // Only the first choice is complained of, as the fields below it do not exist until it is made.
  expect(form.problems).toEqual({ journey: '出行方式不能为空' })

  fill({ journey: '统一接送', city: '上海', stop: '静安寺' })
  // `branch` joins the `stage_id` of each chosen case from the top down.
  expect(form.submit()).toEqual({ journey: '统一接送', city: '上海', stop: '静安寺', branch: '112-113' })

  fill({ journey: '自驾前往', plate: '沪A12345' })
  expect(form.submit()).toEqual({ journey: '自驾前往', plate: '沪A12345', branch: '111' })

  fill({ journey: '统一接送' })
  expect(keys()).toEqual(['journey', 'city'])
})

test('nested choices outlast a reload of the step', () => {
  const { step, form, fill } = open({ form_branch: retreatJourney })
  fill({ journey: '统一接送', city: '上海', stop: '静安寺' })
  // The clone shares no object with the old step, so the chosen cases must be found again by
  // value.
  step.value = { form_branch: structuredClone(retreatJourney) }
  expect(form.submit()).toMatchObject({ stop: '静安寺', branch: '112-113' })
})

test('a group names its people, and one who goes alone after all sends none', () => {
  const { form, fill } = open({ form: campusForm })
  // Blank names join to an empty string, which `submit` answers with a toast, since `problemOf`
  // passes over `members`.
  fill({ school_id: 1, grade_id: 101, is_group: 1, leader: '林', members: [' ', ''] })
  expect(form.submit()).toBeUndefined()
  expect(notices.toast?.text).toBe('请填写组员')

  fill({ members: ['苏', '', '周'] })
  expect(form.submit()).toMatchObject({ is_group: 1, leader: '林', members: '苏,周' })

  fill({ is_group: 0 })
  expect(form.submit()).toEqual({ school_id: 1, grade_id: 101, is_group: 0 })
})

test('another school clears grade and class; the same one keeps them', () => {
  const { form, fill } = open({ form: campusForm })
  fill({ school_id: 1, grade_id: 101, class_id: 10101 })
  fill({ school_id: 1 })
  expect(form.values.class_id).toBe(10101)
  fill({ school_id: 2 })
  expect(form.values).toEqual({ school_id: 2 })
})

test.each([
  ['phone', true, '', '手机号不能为空'],
  ['phone', true, '12800000001', '请输入正确的手机号码'],
  ['phone', true, '13800000001', undefined],
  ['id_card', false, '', undefined],
  ['id_card', false, '31010119900218001x', undefined],
  ['id_card', false, '31010119901318001x', '身份证格式错误'],
  ['diet', true, [], '某项不能为空'],
  ['is_group', true, 0, undefined],
])('%s, required %s, with %j', (key, required, value, problem) => {
  // The number 0 is an answer, because it becomes the text "0", while an empty array becomes an
  // empty text. The refused `id_card` has 13 where the month stands.
  expect(problemOf({ key, name: '某项', required, options: [] }, value)).toBe(problem)
})
