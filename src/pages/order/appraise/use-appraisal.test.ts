/*
 * Drives the appraisal form of a demo booking through its rules: tags belong to a score, a double
 * tap sends once, stars are required, empty words need a confirmation, and a lost answer is
 * recovered. Each test starts from a loaded form with four stars.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { bookingApi } from '@/api/BookingApi'
import { usePage } from '@/shell'
import { replaceTransport } from '@/shell/http'
import { notices } from '@/shell/notices'
import { enterAs } from '@/ums/demo'
import { inPage } from '../../../../tests/in-page'
import { useLine } from '../../../../tests/line'
import { useAppraisal } from './use-appraisal'

let line: ReturnType<typeof useLine>
let form: ReturnType<typeof useAppraisal>

/** A form for a class of yesterday. */
beforeEach(async () => {
  line = useLine()
  await enterAs('plain')
  const { data } = await bookingApi.getBookingList({ mode: '', status: 40 })
  // Takes a booking whose class can still be appraised, as the form is opened for submitting.
  const { id, hall_id } = data.find(({ comment_status }) => comment_status === 1)!
  form = await inPage(
    () => useAppraisal(usePage().query),
    `pages/order/appraise/index?orderId=${id}&hallId=${hall_id}&type=submit`,
  )
  form.choose(4)
  // The tags are asked for after the booking, so once they are there the booking that submit reads
  // is there too.
  await vi.waitUntil(() => form.tags.length)
})

const sent = () => line.calls.filter(({ path }) => path.endsWith('comment/create')).map(({ body }) => body)

test('another score drops the tags of the first; a double tap sends once', async () => {
  form.toggle(form.tags[0]!)
  form.choose(2)
  const [first, second, third] = form.tags
  // The second tag is tapped twice and so drops out; the other two are sent in the order of the
  // list, not of the taps.
  for (const tag of [third!, first!, second!, second!]) form.toggle(tag)
  form.message = '  很好 '
  await Promise.all([form.submitCommentVaild(), form.submitCommentVaild()])
  expect(sent()).toMatchObject([{ coach_score: 2, comment_tags: [first!.id, third!.id], content: '  很好 ' }])
  expect(form).toMatchObject({ hasComment: true, comment: { value: { coach_score: 2 } } })
  // After sending, the form is only shown, so another score changes nothing.
  form.choose(5)
  expect(form.star).toBe(2)
})

test('stars are needed, and words are asked for once', async () => {
  form.choose(0)
  await form.submitCommentVaild()
  expect(notices.toast?.text).toBe('请选择评分')

  form.choose(5)
  form.message = '   '
  // Not awaited yet, because it stays pending until the dialog below is answered.
  const submitted = form.submitCommentVaild()
  expect(notices.dialogs[0]?.content).toBe('确定不填写评价直接提交？')
  expect(sent()).toEqual([])
  notices.dialogs[0]!.answer(true)
  await submitted
  expect(sent()).toMatchObject([{ content: '   ', comment_tags: [] }])
})

test('an appraisal whose answer was lost is found at the studio', async () => {
  form.message = '谢谢老师'
  // The studio receives the comment before the error is thrown, so the booking read afterwards
  // already counts as appraised.
  const restore = replaceTransport(async (url, init) => {
    const answer = await line.send(url, init)
    if (url.includes('comment/create')) throw new TypeError('Failed to fetch')
    return answer
  })
  await form.submitCommentVaild()
  restore()
  expect(form.comment.value?.content).toBe('谢谢老师')
})
