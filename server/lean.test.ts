/*
 * Checks leanAnswer on two paths, with rows inside a list and with a nested record.
 */
import { expect, test } from 'vitest'
import { leanAnswer } from './lean.ts'

// The first call has TypeScript read the types in src/api, hence the long time limit at the end.
test('a lean answer lacks what its record may lack, at any depth, and nothing else', () => {
  const booking = { id: 1, course_card: { name: '次卡' }, course_detail: { id: 2, member_name: '小满' } }
  expect(leanAnswer('hall/member/member/course-plan-orders/new-list', { data: [booking], total: 1 })).toEqual(
    {
      data: [
        { id: 1, course_card: null, course_detail: expect.not.objectContaining({ member_name: '小满' }) },
      ],
      total: 1,
    },
  )
  const setting = { class_mode: [3], store_address: [] }
  expect(leanAnswer('hall/course/member/coach/get-class-mode-setting', { setting })).toEqual({
    setting: { class_mode: null, store_address: '' },
  })
}, 60_000)
