/*
 * Presses back until nothing is left to close.
 */
import { expect, test } from 'vitest'
import { inPage } from '../../../tests/in-page'
import { dialog } from '../notices'
import { pressBack, push } from './navigation'

test('the back key is left to the phone only on a tab with nothing above it', async () => {
  await inPage(() => {})
  await push('pages/course/index')
  void dialog({ content: '继续吗？' })
  // The first press closes the dialog, the second the course page; the third finds the tab alone.
  const answered = [await pressBack(), await pressBack(), await pressBack()]
  expect(answered).toEqual([true, true, false])
})
