/*
 * Runs the recommend tab's sections and the ranking against the test server, first with good
 * answers, then with refusals or a late one. What matters is what stays on display: some sections
 * keep their old content, two go empty, and an overtaken answer is dropped. The texts of an
 * announced activity are checked without any request.
 */
import { expect, test, vi } from 'vitest'
import { useAppStore } from '@/store'
import { inPage } from '../../../../tests/in-page'
import { refusal, useLine } from '../../../../tests/line'
import { useRanking } from './use-ranking'
import { announced, useRecommendations } from './use-recommendations'

test('each section keeps what it has when the next answer fails; mall and activities empty', async () => {
  const line = useLine()
  const sections = await inPage(useRecommendations)
  sections.loadRecommendTab()
  // The order counts: the three that keep their content come first, the two that go empty last,
  // and the final check slices by it.
  const counts = () =>
    [sections.allBanners, sections.news, sections.classes, sections.products, sections.activities].map(
      ({ value }) => value?.length,
    )
  await vi.waitFor(() => expect(counts()).toEqual([4, 6, expect.any(Number), 4, 3]))
  // The classes need a hall, so loading them has fetched its id and put it in the store.
  expect(useAppStore().hallId).toBe(4)

  const before = counts()
  line.trouble = () => refusal(400)
  sections.loadRecommendTab()
  // Products and activities turn a refusal into an empty list; the other three let it fail and
  // keep their value.
  await vi.waitFor(() => expect(counts()).toEqual([...before.slice(0, 3), 0, 0]))
})

test('an activity is announced with its weekday and the place within its city', () => {
  const activity = {
    id: 1,
    title: '',
    type: 1,
    status: 11,
    image_urls: [],
    start_time: '',
    signup_start_time: '2020-01-01 09:00:00',
    signup_end_time: '2999-01-01 09:00:00',
    participation_start_time: '2030-01-31 08:30:00',
    end_time: '2999-01-02 09:00:00',
    address: '上海市徐汇区',
  }
  // The city is dropped from the address, and 31 January 2030 is a Thursday.
  expect(announced(activity)).toMatchObject({
    dateRange: '01.31 (周四)',
    newAddress: '徐汇区',
    newStatus: 11,
    oneDayEnd: false,
  })
  // An address that names no city stays whole, and a missing one becomes an empty text.
  expect(announced({ ...activity, address: '徐汇滨江' }).newAddress).toBe('徐汇滨江')
  expect(announced({ ...activity, address: null }).newAddress).toBe('')
})

test('a ranking that answers late never stands under another’s name', async () => {
  const line = useLine()
  const ranking = await inPage(useRanking)
  // Holds back the videos' answer, so that the ranking chosen after it answers first.
  const answerVideos = line.holdBack(({ path }) => path === 'mix/video/index/hot-list')
  ranking.changeRanking(2)
  ranking.changeRanking(3)
  await vi.waitFor(() => expect(ranking.shown.value?.courses[0]?.node_total).toBe(7))
  answerVideos()
  // Gives the released answer a turn to arrive; checking at once would prove nothing.
  await new Promise((resolve) => setTimeout(resolve))
  expect(ranking.shown.value?.ranking.name).toBe('系统课程')
})
