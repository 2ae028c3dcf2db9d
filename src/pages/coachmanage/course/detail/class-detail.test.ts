/*
 * Checks which step a class offers for its signing state and the coach's errand, and how its mode
 * and time are worded when parts are missing.
 */
import { expect, test } from 'vitest'
import { modeText, signStep, classTimeText } from './class-detail'

const visit = { type: 2, class_mode: 2 }
const group = { type: 1, class_mode: 3 }

test.each([
  [visit, {}, 'scan'],
  [visit, { scanned: true }, 'signIn'],
  [{ ...visit, sign_number: 1 }, {}, 'signIn'],
  [{ ...visit, sign_at: '…' }, { scanned: true }, undefined],
  [{ type: 2, class_mode: 1 }, {}, undefined],
  [{ ...group, sign_number: 1 }, {}, undefined],
  [group, { scanned: true }, 'signIn'],
  [{ ...group, sign_at: '…' }, { signsOut: true }, 'signOut'],
  [{ ...group, sign_at: '…', sign_out_at: '…' }, { signsOut: true }, undefined],
])('the class %j, opened with %j, offers %s', (plan, opened, step) => {
  // Each row names only what differs from an errand with nothing scanned and no signing out.
  expect(signStep(plan, { scanned: false, signsOut: false, ...opened })).toBe(step)
})

test('mode and time tell what is known', () => {
  expect([group, { type: 2 }, {}].map(modeText)).toEqual(['团课 | 到店', '私教', ''])
  const [date, start_time, end_time] = ['2030-03-06', '09:00', '10:00']
  const plans = [
    { date, start_time, end_time },
    { date, start_time },
    { date, end_time },
    { start_time, end_time },
  ]
  // An end counts only with date and start: without a date, 09:00 to 10:00 becomes just 09:00.
  expect(plans.map(classTimeText)).toEqual(['2030-03-06 09:00 - 10:00', '2030-03-06 09:00', date, start_time])
})
