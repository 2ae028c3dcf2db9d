/*
 * Runs the news list and the article page inside a test page, against a line that records the
 * calls and can hold an answer back. The tests cover the opening category, an answer that comes
 * late, and the way a partner id takes from a link.
 */
import { expect, test, vi } from 'vitest'
import { storage } from '@/shell'
import { inPage } from '../../../tests/in-page'
import { useLine } from '../../../tests/line'
import { useArticle } from './detail/use-article'
import { useNews } from './use-news'

// The entry for all articles stands at 0, and an unknown id such as 99 falls back to it.
test.each([
  ['?id=3', 3, ['课程']],
  ['?id=99', 0, ['门店', '养生', '课程']],
])('the list opens with %s at entry %s', async (query, index, kinds) => {
  useLine()
  const { tabIndex, articles } = await inPage(useNews, `pages/news/index${query}`)
  await vi.waitUntil(() => articles.items.length)
  expect(tabIndex.value).toBe(index)
  expect([...new Set(articles.items.map(({ category }) => category?.name))]).toEqual(kinds)
})

test('a page that comes late stays out of the next category', async () => {
  const line = useLine()
  const { tabIndex, articles } = await inPage(useNews, 'pages/news/index')
  await vi.waitUntil(() => articles.items.length)
  // Page 2 of the first list is let go only after the next category has its 8 articles, so it
  // meets a list that was replaced.
  const letGo = line.holdBack(({ query }) => query.includes('page=2'))
  const late = articles.loadMore()
  tabIndex.value = 2
  await vi.waitFor(() => expect(articles.items).toHaveLength(8))
  letGo()
  await late
  expect(articles.items).toHaveLength(8)
})

const link = (query: string) => `q=${encodeURIComponent(`https://lumora.example/newsDetail?${query}`)}`

// A partner in a shared link goes into the request and isn't stored; one in the page's own address
// is stored and stays out of the request.
test.each([
  [link('id=5'), 'id=5', undefined],
  [link('id=5&partner_id=7'), 'id=5&partner_id=7', undefined],
  [link('id=5=7'), 'id=5&partner_id=7', undefined],
  ['id=5&partner_id=7', 'id=5', '7'],
])('an article opened with %s is asked for with %s', async (query, asked, partner) => {
  const line = useLine()
  const { detail, shareDetail } = await inPage(useArticle, `pages/news/detail/index?${query}`)
  await vi.waitFor(() => expect(detail.value?.id).toBe(5))
  expect(line.calls[0]!.query).toBe(asked)
  expect(storage.get('partner_member_id')).toBe(partner)
  expect(shareDetail.value.qr_url).toMatch(/\/newsDetail\?id=5$/)
})
