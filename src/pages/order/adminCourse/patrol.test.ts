/*
 * Checks which tabs a range opens, and what somebody of the staff meets on looking in: a class
 * with an entrance of their own, a chat that has expired and a refusal. Each of the latter cases
 * takes a lesson from the demo data and taps it through useLookIn.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { bookingApi } from '@/api/BookingApi'
import type { ManagerCoursePlan } from '@/api/records/workbench'
import { notices } from '@/shell/notices'
import { inPage } from '../../../../tests/in-page'
import { refusal } from '../../../../tests/line'
import { atWork } from '../../../../tests/workbench'
import { useLookIn } from './use-look-in'
import { tabsFor } from './use-patrol-list'

// A manager gets the small classes without a range, while "2" opens two tabs at once.
test.each([
  [undefined, true, [0]],
  [['2'], false, [2, 3]],
  [['1', '2'], false, [0, 2, 3]],
  [[], false, []],
])('the range %j, as manager: %s, has the tabs %j', (range, isManager, types) => {
  expect(tabsFor(range, isManager).map(({ type }) => type)).toEqual(types)
})

/**
 * Only Date is faked, to noon on 6 March 2030, so real timers still run and waitFor can poll. The
 * tap is handed back as a function, for the test to choose when and how often it happens.
 */
async function patrol(fits: (lesson: ManagerCoursePlan) => unknown) {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2030, 2, 6, 12, 0) })
  onTestFinished(() => void vi.useRealTimers())
  const line = await atWork()
  const lesson = (await bookingApi.getManagerCourseList({ size: 50 })).data.find(fits)!
  const lookIn = await inPage(useLookIn)
  return { line, press: () => lookIn(lesson) }
}

test('a manager who teaches the class herself is told to take its own entrance', async () => {
  const { line, press } = await patrol((lesson) => lesson.coach_name === '周以宁' && !lesson.is_course_over)
  // Neither tap is awaited, as the first stays pending until its dialog is answered; the second
  // must be dropped meanwhile.
  void press()
  void press()
  await vi.waitFor(() => expect(notices.dialogs).toMatchObject([{ confirm: '我知道了', cancel: false }]))
  notices.dialogs[0]!.answer(true)
  expect([line.sent('enter-room').length, line.sent('room/enter').length]).toEqual([1, 0])
})

test('the chat of a class that is long over has expired', async () => {
  const { press } = await patrol(({ start_at }) => start_at.startsWith('2030-03-05 07'))
  await press()
  expect(notices.toast?.text).toBe('聊天室已失效')
})

test('an inspector who isn’t let into a discussion reads why', async () => {
  const line = await atWork()
  const { data } = await bookingApi.getInspectorList({ size: 50, type: 2 })
  const lookIn = await inPage(useLookIn)
  // Set only after the list has loaded, so that the refusal meets the request for admission.
  line.trouble = () => refusal(403)
  await lookIn({ ...data[0]!, is_course_over: true })
  expect(notices.toast?.text).toBe('不行')
})
