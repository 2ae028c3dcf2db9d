/*
 * Tests the meditation pages: the player's gate, the comments, the categories, the stories and the
 * history, with the text of an audio's facts at the end. Most tests log in a plain member and run
 * a composable in a test page, while `line` records, delays or loses the traffic. Double taps and
 * late answers are staged on purpose, so the order of the steps within a test matters.
 */
import { describe, expect, test, vi } from 'vitest'
import { mixVideoApi } from '@/api/MixVideoApi'
import { pages } from '@/shell'
import { notices } from '@/shell/notices'
import { ums } from '@/ums'
import { inPage } from '../../../tests/in-page'
import { useLine } from '../../../tests/line'
import { loseAnswers } from '../../../tests/lost-answers'
import { member } from '../../../tests/studio'
import { useAudioComments } from './comments/use-audio-comments'
import { useCategories } from './lists/use-categories'
import { useStories } from './lists/use-stories'
import { audioFacts } from './own/audio-facts'
import { historySections } from './own/history'
import { useGatedAudio } from './player/use-gated-audio'

async function asPlainMember() {
  const line = useLine()
  await ums.authService.login(member(1))
  // `sent` filters the calls when it is invoked, so it also counts requests made after the login.
  return { line, sent: (end: string) => line.calls.filter(({ path }) => path.endsWith(end)) }
}
const until = (check: () => void) => vi.waitFor(check, { timeout: 4000 })
const namesOf = (rows: { name: string }[]) => rows.map(({ name }) => name)

describe('the player’s gate', () => {
  const openAudio = (query: string) => inPage(useGatedAudio, `pages/meditate/audio?${query}`)

  test.each([
    ['no offer', 'id=3'],
    ['the offer of another audio', 'id=3&discount_single_id=6'],
    ['an offer that begins tomorrow', 'id=10&discount_single_id=8'],
  ])('a paid audio with %s gives way to the VIP page', async (_, query) => {
    await asPlainMember()
    await openAudio(query)
    // The whole stack is compared: the player must not stay beneath the VIP page.
    await until(() => expect(pages().map(({ route }) => route)).toEqual(['pages/users/vip/index']))
  })

  test('two taps claim once and collect once', async () => {
    const { sent } = await asPlainMember()
    const audio = await openAudio('id=9&discount_single_id=6')
    await until(() => expect(audio.gate).toBe('claim'))
    // Both calls start before either is answered, which is how a double tap arrives.
    await Promise.all([audio.claim(), audio.claim()])
    await until(() => expect(audio.detail.value?.user_course?.effective_time).toBeTruthy())
    await Promise.all([audio.toggleCollect(), audio.toggleCollect()])
    // The audio was collected beforehand. Two separate toggles would delete the mark and set it
    // again; one delete and `false` show that the second tap had no effect.
    expect(audio).toMatchObject({ gate: 'open', detail: { value: { is_collect: false } } })
    expect([sent('order/member/create').length, sent('course-collect/member/delete').length]).toEqual([1, 1])
  })

  test('an audio that was taken down says so', async () => {
    await asPlainMember()
    const audio = await openAudio('id=54')
    await until(() => expect(audio.detail.failed).toBe(true))
    expect(notices.toast).toMatchObject({ text: '该音频已下架', icon: 'error' })
  })
})

test('a comment is sent once and stands first; none that was seen doubles or goes', async () => {
  await asPlainMember()
  const comments = await inPage(() => useAudioComments(() => 1))
  await until(() => expect(comments.list.items).toHaveLength(10))
  // With the second page loaded, the refresh after sending has to bring back more than the first
  // ten.
  await comments.list.loadMore()
  const before = comments.list.items.map(({ id }) => id)

  comments.text = '晚安'
  await Promise.all([comments.send(), comments.send()])
  // `send` doesn't wait for the list that it asks for again, so the new total tells when that list
  // has come.
  await until(() => expect(comments.list.total).toBe(before.length + 1))
  const [own, ...others] = comments.list.items
  expect(own).toMatchObject({ content: '晚安', create_time: '刚刚' })
  expect(others.map(({ id }) => id)).toEqual(before)
  expect(comments.text).toBe('')
  expect((await mixVideoApi.getMyComment({ type: 2 })).data[0]).toMatchObject({ video: { id: 1 } })
})

test('a comment that arrived unheard isn’t sent again', async () => {
  const { line } = await asPlainMember()
  const comments = await inPage(() => useAudioComments(() => 1))
  await until(() => expect(comments.list.items).toHaveLength(10))
  // The comment reaches the studio, but its answer is lost. In the pattern each dot also matches a
  // slash.
  const hear = loseAnswers(line.studio, /comment.member.create/)
  comments.text = '晚安'
  await expect(comments.send()).rejects.toThrow()
  hear()
  // The second attempt finds the line in the list by nickname and text, and empties the field in
  // place of sending it again.
  await comments.send()
  const { data } = await mixVideoApi.getMyComment({ type: 2 })
  expect(data.filter(({ content }) => content === '晚安')).toHaveLength(1)
  expect(comments.text).toBe('')
})

test('the categories follow the last tap, however late the answer to an earlier one', async () => {
  const { line } = await asPlainMember()
  const categories = await inPage(useCategories, 'pages/meditate/category')
  await until(() => expect(namesOf(categories.audios.items)).toContain('雨夜入眠'))

  // Holds back the sub-categories of category 2. `overtaken` can't be awaited before `letGo`, or
  // the test would wait for good.
  const letGo = line.holdBack(({ query }) => query.includes('id=2'))
  const overtaken = categories.chooseTop(2)
  await categories.chooseTop(3)
  categories.chooseSub(32)
  letGo()
  await overtaken
  // The late answer for category 2 must change neither the audios, which belong to sub-category
  // 32, nor the sub-categories of 3.
  await until(() => expect(namesOf(categories.audios.items)).toEqual(['一炷香的专注', '数息静坐']))
  expect(namesOf(categories.subs.value!)).toContain('静坐')
})

test('so do the stories', async () => {
  const { line } = await asPlainMember()
  const stories = await inPage(useStories)
  const letGo = line.holdBack(({ query }) => query.includes('category_id=101'))
  const first = stories.list.loadMore()
  // Waits until the categories have come and the first one, 101, is chosen. An earlier tap would
  // let the first request ask for 104 already, and nothing would be overtaken.
  await until(() => expect(stories.chosenId.value).toBe(101))
  await stories.chooseCategory(104)
  letGo()
  await first
  expect(namesOf(stories.list.items)).toEqual(['慢慢长大的竹子'])
})

test('the history holds each audio once, and no empty section', async () => {
  await asPlainMember()
  const history = await mixVideoApi.getPlayHistory({ type: 2 })
  // Months count from 0, so this is 5 January, the title of the first section.
  const sections = historySections(history, new Date(2030, 0, 5))
  expect(sections.map(({ title, audios }) => [title, audios.map(({ id }) => id)])).toEqual([
    ['1月5日', [5]],
    ['一周内', [1, 7]],
    ['更早之前', [11]],
  ])
  // An empty list and null both leave their section out, so one of three remains.
  expect(historySections({ ...history, today: [], week: null })).toMatchObject([{ title: '更早之前' }])
})

// Minutes round up: 61 seconds read as 2, 60 as 1. A count of 10000 is still written out, and
// 10001 is the first to be shortened. Null counts as 0 in both places.
test.each([
  [61, 10_000, '2分钟 · 10000人已练习'],
  [60, 10_001, '1分钟 · 1W+人已练习'],
  [null, null, '0分钟 · 0人已练习'],
])('%s seconds and %s plays read "%s"', (duration, play_count, text) => {
  expect(audioFacts({ data: { duration }, play_count })).toBe(text)
})
