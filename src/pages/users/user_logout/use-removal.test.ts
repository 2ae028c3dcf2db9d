/*
 * Removes a visitor's account, which needs no code, once with the answer arriving and once with it
 * lost. The first test looks at what stays in storage, the second at how a retry ends.
 */
import { expect, test } from 'vitest'
import { storage } from '@/shell'
import { useAppStore } from '@/store'
import { ums } from '@/ums'
import { inPage } from '../../../../tests/in-page'
import { loseAnswers } from '../../../../tests/lost-answers'
import { useStudio } from '../../../../tests/studio'
import { useRemoval } from './use-removal'

test('removes the account of a visitor at once, and leaves nothing of it on the phone', async () => {
  useStudio()
  await ums.authService.login({ grant_type: 'visitor' })
  // Stands for anything kept for this member; only the visitor's key may survive.
  storage.set('remark', 'of this member')
  const removal = await inPage(useRemoval, 'pages/users/user_logout/index')
  await removal.confirm()
  expect(removal.step).toBe('success')
  expect(useAppStore().isLogin).toBe(false)
  expect(storage.keys()).toEqual(['ums:ums_visitor'])
  const visitor_code = storage.get('ums:ums_visitor')
  // A visitor who comes again is somebody new.
  expect(await ums.authService.login({ grant_type: 'visitor', visitor_code })).toBe(true)
})

test('tells of a removal whose answer was lost at the next try', async () => {
  const studio = useStudio()
  await ums.authService.login({ grant_type: 'visitor' })
  const removal = await inPage(useRemoval, 'pages/users/user_logout/index')
  // The removal is carried out, but its answer never arrives, so the step stays at validate.
  const restore = loseAnswers(studio, /destroy/)
  await removal.confirm()
  expect(removal.step).toBe('validate')
  restore()
  // The session is gone by now, and send takes that for success because the last try was left in
  // doubt.
  await removal.confirm()
  expect(removal.step).toBe('success')
})
