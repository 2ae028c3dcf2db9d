/*
 * Checks which steps a coach gets and how a class's state is worded.
 */
import { expect, test } from 'vitest'
import { stepsOf, statusText } from './coach-class'

// Mode 3 is in person, so it has no sign-in. The last two cases differ only in the chat.
test.each([
  [{ class_mode: 1 }, false, ['signIn']],
  [{ class_mode: 3 }, false, []],
  [{ class_mode: 1, sign_at: '…' }, true, ['enterRoom', 'signOut']],
  [{ sign_at: '…', sign_out_at: '…', is_course_over: true }, true, ['enterChat']],
  [{ sign_at: '…', sign_out_at: '…', is_course_over: true }, false, []],
])('the class %j, its chat open: %s, offers %j', (plan, chatIsValid, steps) => {
  expect(stepsOf(plan, chatIsValid)).toEqual(steps)
})

// Status 0 is still named, as 0 becomes the key '0'; null becomes 'null', which has no name.
test('an appraisal goes before the status', () => {
  const plans = [{ comment_status: 1, status: -1 }, { status: 0 }, { status: null }]
  expect(plans.map(statusText)).toEqual(['待评价', '未完成', ''])
})
