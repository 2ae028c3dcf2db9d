/*
 * Runs the praise toggle against the demo studio, with the answer to one praise request lost on
 * its way back.
 */
import { expect, test } from 'vitest'
import { shortVideoApi } from '@/api/ShortVideoApi'
import { enterAs } from '@/ums/demo'
import { loseAnswers } from '../../../tests/lost-answers'
import { useStudio } from '../../../tests/studio'
import { togglePraise } from './praise'

test('a praise that arrived unheard is shown by the next tap, not taken back', async () => {
  const studio = useStudio()
  await enterAs('plain')
  const comment = await shortVideoApi.commentDetail(1)
  const hear = loseAnswers(studio, /praise/)
  expect(await togglePraise(comment)).toBe(false)
  hear()
  // The first tap only catches up with the praise the server already holds; the second really
  // takes it back.
  for (const isPraised of [true, false]) {
    await togglePraise(comment)
    expect(comment.userPraise).toBe(isPraised)
    expect(comment).toEqual(await shortVideoApi.commentDetail(1))
  }
})
