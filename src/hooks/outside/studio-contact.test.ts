/*
 * Checks which numbers a studio's call sheet offers, and that the chosen one is dialled.
 */
import { expect, test } from 'vitest'
import { apps } from '@/platform/apps'
import { notices } from '@/shell/notices'
import { callStudio } from './studio-contact'

test.each([
  ['', ['021-1']],
  ['139,138', ['139', '138', '021-1']],
])('further numbers "%s" come first', async (phone_ext, offered) => {
  const called: string[] = []
  apps.use({ call: async (number) => void called.push(number) })
  // Not awaited yet: the call settles only after the sheet is answered below.
  const call = callStudio({ phone: '021-1', phone_ext })
  expect(notices.sheet!.items).toEqual(offered)
  notices.sheet!.answer(0)
  await call
  expect(called).toEqual([offered[0]])
})
