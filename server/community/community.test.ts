/*
 * Checks the community through the app's API client, logged in as one member after another: who
 * may see and change what, what shielding hides, and who gets a notice. Each test starts with a
 * fresh studio and relies on the demo posts being there, with ids in a known order.
 */
import { expect, test } from 'vitest'
import { momentApi } from '@/api/MomentApi'
import { ums } from '@/ums'
import { member, useStudio } from '../../tests/studio.ts'

const logIn = (id: number) => ums.authService.login(member(id))
const everything = { page: 1, limit: 1000 }
const commentsOf = async (message_id: number) => (await momentApi.getComment({ message_id, size: 99 })).data
/** The coach's post of the retreat. */
const retreat = 2

test('the token says who looks and whose a post is, whatever the request claims', async () => {
  useStudio()
  await logIn(1)
  await momentApi.praiseMessage(retreat)
  await logIn(2)
  // Member 2 is logged in but claims to be member 1, who has praised the post. `praise: false`
  // shows that the claim is ignored.
  const { data } = await momentApi.getUserWorkList({ ...everything, uid: 3, from_uid: 1 }, 1)
  expect(data[0]).toMatchObject({ id: retreat, praise: false })
  await expect(momentApi.deleteMessage(retreat)).rejects.toMatchObject({ statusCode: 403 })
  const edit = momentApi.publish({ id: retreat, content: { type: 'picture', images: ['moment/a.jpg'] } })
  await expect(edit).rejects.toMatchObject({ statusCode: 403 })
})

test('a shielded member is gone from feeds, comments and notices', async () => {
  useStudio()
  await logIn(3)
  await momentApi.commentCreate({ message_id: 5, content: '很棒' })
  await logIn(1)
  // Whether member 3 shows up in the feed, the followed feed, the comments and the notices, in
  // that order.
  const traces = async () => [
    (await momentApi.getList(everything)).data.some(({ uid }) => uid === 3),
    (await momentApi.getFollowList(everything)).data.some(({ uid }) => uid === 3),
    (await commentsOf(5)).some(({ uid }) => uid === 3),
    (await momentApi.getNoticeList({ size: 99 })).data.some(({ fromuid }) => fromuid === 3),
  ]
  // All four must be true first, or the check after shielding could pass on lists that were empty
  // anyway.
  expect(await traces()).not.toContain(false)
  await momentApi.shielding({ target_id: 3, type: 1 })
  expect(await traces()).not.toContain(true)
})

test('repeated praise is told once, and a comment in review to nobody but its author', async () => {
  useStudio()
  await logIn(3)
  // Clears the coach's notices, so that the count below starts from nothing.
  await momentApi.noticeAll()
  await logIn(1)
  for (let tap = 0; tap < 3; tap++) await momentApi.praiseMessage(retreat)
  // The phone number sends this comment to review.
  await momentApi.commentCreate({ message_id: retreat, content: '加我 13800000001' })
  expect((await commentsOf(retreat))[0]).toMatchObject({ uid: 1, status: 0 })
  await logIn(3)
  // Three taps and a held comment leave one notice, that of the praise.
  expect(await momentApi.hasNotice()).toBe(1)
  expect((await commentsOf(retreat)).map(({ status }) => status)).not.toContain(0)
})
