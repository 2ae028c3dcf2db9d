/*
 * Checks the buttons of live classes and camps, the texts of reviewed works and the limits on
 * adding and changing works, mostly as tables of cases. The clock is set by hand because the
 * button rules compare class times with now.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import type { ActivityStage, StageOptions } from '@/api/records/activities'
import type { ActivityWork } from '@/api/records/activity-works'
import { classButtons } from './check-in'
import { mayAdd, mayChange, workState } from './works'

beforeEach(() => {
  // Months count from 0, so this is 6 March 2030, 18:31: a class at 19:00 is 29 minutes off, one
  // at 20:00 is 89.
  vi.useFakeTimers({ now: new Date(2030, 2, 6, 18, 31) })
  return () => vi.useRealTimers()
})

const check_info = { activity_id: 1, stage_id: 1, activity_user_id: 1 }
/**
 * Builds an hour-long class in March 2030. The 0 before the day is fixed, so the day must have one
 * digit.
 */
const on = (day: number, hour: number) => ({
  start_time: `2030-03-0${day} ${hour}:00`,
  end_time: `2030-03-0${day} ${hour + 1}:00`,
})

test.each<[string, Partial<ActivityStage>, string[]]>([
  ['29 minutes before', on(6, 19), ['签到上课']],
  ['earlier', on(6, 20), ['未到上课时间']],
  ['with an empty record', { ...on(6, 19), check_info: [] as never }, ['签到上课']],
  ['signed in', { ...on(6, 19), check_info }, ['进入讨论', '进入课堂']],
  ['when it is over', { ...on(6, 10), check_info, course_info: { is_course_over: true } }, ['进入讨论']],
  ['a day after', { ...on(5, 17), check_info }, []],
])('a live class %s', (_, some, buttons) => {
  expect(classButtons({ stage_id: 1, type: 'attend_class', ...some })).toEqual(buttons)
})

test.each([
  ['about to begin', on(6, 19), false, false, '签到上课'],
  ['about to begin, signed in', on(6, 19), true, false, '进入课堂'],
  ['later today', on(6, 21), false, true, '签到上课'],
  ['tomorrow, the last one missed', on(7, 19), false, false, '签到上课'],
  ['tomorrow, the last one attended', on(7, 19), false, true, '进入讨论'],
])('a camp whose class is %s', (_, times, isSignedIn, wasThere, button) => {
  // The row's times go to the first class, which campButtons holds against the clock; the second,
  // on the 5th, is the last one, whose is_check picks between sign-in and chat.
  const check_set = [
    { id: 2, title: '', ...times, is_check: isSignedIn },
    { id: 1, title: '', ...on(5, 19), is_check: wasThere },
  ]
  const step = { stage_id: 1, check_set, check_info: isSignedIn ? check_info : null }
  expect(classButtons({ ...step, type: 'batch_attend_class' })).toEqual([button])
})

test.each<[StageOptions, number, Partial<ActivityWork>, string | undefined]>([
  [{ show_result: 'disable' }, 1, { result: 90, pass: true }, '已上传'],
  [{ review_method: 'score' }, 0, { result: 90, pass: true }, '评审中'],
  [{ review_method: 'score' }, 1, { result: null }, '评审中'],
  [{ review_method: 'score' }, 1, { result: '90.50', pass: true }, '评审得分：90.5分'],
  [{ review_method: 'score' }, 1, { result: 40 }, '评审未通过'],
  [{ review_method: 'score' }, 1, { result: 0 }, undefined],
  [{ review_method: 'pass' }, 1, { result: 1, pass: 1 }, '评审已通过'],
  [{ review_method: 'pass' }, 1, { result: 0 }, '评审未通过'],
])('a review with %j and status %i says of %j: %s', (options, status, work, text) => {
  // A numeric 0 without a pass under score yields no state at all, hence the optional chaining.
  expect(workState({ id: 1, ...work }, { stage_id: 1, type: 'review', status, options })?.text).toBe(text)
})

test('one work unless more are allowed, changed as often as is allowed', () => {
  const step: ActivityStage = { stage_id: 1, type: 'upload_work', work_options: { max_modify_times: 2 } }
  expect([mayAdd(step), mayAdd({ ...step, works: [{ id: 1 }] })]).toEqual([true, false])
  // With two changes allowed, a work changed once may be changed again, one changed twice may not.
  expect([1, 2].map((modify_times) => mayChange({ id: 1, modify_times }, step))).toEqual([true, false])
})
