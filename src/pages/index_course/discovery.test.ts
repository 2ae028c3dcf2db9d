/*
 * Runs the popular rankings, the jump from a ranked course, the search and the catalogue with its
 * labels inside a test page. `useLine` records the requests and lets a test refuse some or hold
 * them back, so the assertions can compare what was asked with what the composables show. Each
 * test sets up the line before it opens its page, because some composables ask as soon as they are
 * made.
 */
import { expect, test, vi } from 'vitest'
import { nextTick } from 'vue'
import { jumpDetail, popularTabList } from '@/hooks/courses/rankings'
import { pages, storage } from '@/shell'
import { notices } from '@/shell/notices'
import { useAppStore } from '@/store'
import { ums } from '@/ums'
import { inPage } from '../../../tests/in-page'
import { refusal, useLine } from '../../../tests/line'
import { member } from '../../../tests/studio'
import { useCatalogue } from './category/use-catalogue'
import { useLabelChoice } from './category/use-label-choice'
import { usePopular } from './popular/use-popular'
import { useSearch } from './search/use-search'

async function settled(...asking: { busy: boolean }[]) {
  // Watchers start their requests on the next tick. Without this wait nothing would be busy yet,
  // and the check below would pass too early.
  await nextTick()
  await vi.waitFor(() => expect(asking.some(({ busy }) => busy)).toBe(false))
}
const namesOf = (rows: { name: string }[]) => rows.map(({ name }) => name)

test('only a ranking of more than twenty is asked for at each visit, and a failure keeps its rows', async () => {
  const line = useLine()
  const { tabs, tabIndex } = await inPage(usePopular, 'pages/index_course/popular?index=2')
  const videos = tabs[2]!.dataList
  await settled(videos)
  // From here on the video ranking is refused, so its second request can only fail.
  line.trouble = ({ path }) => (path.includes('video/index') ? refusal(500) : undefined)
  for (const index of [0, 2, 0]) {
    tabIndex.value = index
    await settled(tabs[index]!.dataList)
  }
  // Ranking 0 came whole on its first visit, so the third step of the loop sends nothing. Ranking
  // 2 had a further page and is asked for twice, the second time in vain, yet its twenty rows
  // stay.
  expect(line.calls.map(({ path, query }) => `${path}?${query}`)).toEqual([
    'mix/video/index/hot-list?page=1&size=20',
    'shortvideo/follow-course/list?page=1&size=20&sort=play_count_sum',
    'mix/video/index/hot-list?page=1&size=20',
  ])
  expect(videos.value).toHaveLength(20)
})

test.each([
  ['a visitor', 0, 0, 0, 'pages/users/login/index'],
  ['a member', 1, 1, 0, 'pages/meditate/audio'],
  ['a member', 1, 1, 1, 'pages/users/vip/index'],
  ['a member', 1, 3, 1, 'pages/shortvideo/detail/index'],
  ['a VIP', 2, 1, 1, 'pages/meditate/audio'],
])('%s (%s) in ranking %s at pay type %s comes to %s', async (_, id, tab, pay_type, route) => {
  useLine()
  await inPage(() => {})
  if (id) await ums.authService.login(member(id))
  // The login has to reach the store before the jump, or a member could still be taken for a
  // visitor. Id 0 stands for the visitor and expects false.
  await vi.waitFor(() => expect(useAppStore().isLogin).toBe(!!id))
  await jumpDetail(popularTabList[tab]!, { id: 1, name: '', pay_type })
  await vi.waitFor(() => expect(pages().at(-1)!.route).toBe(route))
})

const openSearch = (type: string) => inPage(useSearch, `pages/index_course/search?type=${type}`)

test('each kind remembers its words once, the newest first, whether or not the search came through', async () => {
  useLine().trouble = () => refusal(500)
  // The stored record has no `shortvideo`. The expected empty list further down shows that the
  // missing kind is filled in when the record is written again.
  storage.set('history_serach', { meditate: ['雨'], stalking: ['肩颈', '核心'] })
  const { searchBtn, history, showHistory } = await openSearch('stalking')
  searchBtn()
  expect([notices.toast?.text, showHistory.value]).toEqual(['请输入搜索内容', true])

  // From 肩颈, 核心 the three searches lead to 倒立, 肩颈, 核心, then to 核心, 倒立, 肩颈, and the repeated word
  // changes nothing. Removing 肩颈 leaves 核心, 倒立.
  for (const word of ['倒立', '核心', '核心']) searchBtn(word)
  history.remove('肩颈')
  expect(storage.get('history_serach')).toEqual({
    meditate: ['雨'],
    stalking: ['核心', '倒立'],
    shortvideo: [],
  })
  history.clear()
  expect(storage.get('history_serach')).toEqual({ meditate: ['雨'], stalking: [], shortvideo: [] })
})

test('a result belongs to the word last searched for, whatever answers late or is typed since', async () => {
  const line = useLine()
  const { searchBtn, keyword, courses } = await openSearch('stalking')
  // The words travel encoded in the query, so the plain characters would match no request.
  const letGo = line.holdBack(({ query }) => query.includes(encodeURIComponent('肩颈')))
  searchBtn('肩颈')
  searchBtn('倒立')
  await settled(courses)
  letGo()
  // Typing alone doesn't search: the refresh still asks for 倒立, the word that was last submitted.
  keyword.value = '核心'
  await courses.refresh()
  expect(namesOf(courses.items)).toEqual(['倒立入门准备'])
})

async function openCatalogue(query: string) {
  const line = useLine()
  // Both composables share one `tags_id`: the labels write it and the catalogue watches it, as on
  // the page.
  const catalogue = await inPage(() => {
    const made = useCatalogue()
    return { ...made, labels: useLabelChoice(made.tags_id) }
  }, `pages/index_course/category?${query}`)
  const { categoryList, courses, sections, labels } = catalogue
  const loaded = () => settled(categoryList, courses, sections)
  await loaded()
  // The labels have a request of their own that `loaded` doesn't wait for, and `tap` needs their
  // groups to be there.
  await vi.waitUntil(() => labels.labelList.value.length)

  function tap(...names: string[]) {
    for (const name of names) {
      const group = labels.labelList.value.find(({ values }) => namesOf(values).includes(name))!
      labels.chooseData(group.values.find((label) => label.name === name)!.id, group)
    }
  }
  // Matches the paged lists and the category's sections alike, but not the requests for the tree
  // or the labels.
  const lists = () => line.calls.filter(({ path }) => /course[/-]list$/.test(path))
  return { ...catalogue, loaded, tap, lists }
}

test.each([
  [
    'type=stalking&c_id=2',
    2,
    { path: 'shortvideo/course/category-course-list', body: { id: 2, course_type: 1 } },
  ],
  [
    'type=shortvideo&c_id=1',
    1,
    { path: 'shortvideo/course/category-course-list', body: { id: 1, course_type: 0 } },
  ],
  ['type=stalking&c_id=99', 0, { path: 'shortvideo/follow-course/list', query: 'page=1&size=10' }],
  ['type=shortvideo', 0, { path: 'shortvideo/course/list', body: { page: 1, size: 10 } }],
])('the catalogue opens with %s at entry %s, and asks for one list', async (query, index, call) => {
  const { categoryIndex, lists } = await openCatalogue(query)
  expect(categoryIndex.value).toBe(index)
  // `toMatchObject` compares the length of an array too, so a second list request would fail here.
  // An id that no category has, such as 99, falls back to entry 0, all courses.
  expect(lists()).toMatchObject([call])
})

test('labels filter from the first page once submitted: one of a group, in the order of the groups', async () => {
  const { labels, tap, courses, loaded, lists } = await openCatalogue('type=stalking')
  // A second page is loaded first, so that the filter has to go back to page 1.
  await courses.loadMore()
  labels.open()
  // A later label takes the place of an earlier one in its group, and the second tap on 睡前 takes
  // it off again. Five taps leave two labels.
  tap('核心', '肩颈', '睡前', '睡前', '入门')
  labels.submitTag()
  await loaded()
  expect(decodeURIComponent(lists().at(-1)!.query)).toBe('page=1&size=10&tag=101,202')
  expect(namesOf(courses.items)).toEqual(['久坐族的肩颈松解'])

  labels.open()
  // This choice is never submitted, so opening the sheet again brings back the submitted labels.
  tap('强化')
  labels.open()
  expect(labels.chosen.value).toEqual([101, 202])

  labels.getClearLabel()
  await loaded()
  expect([labels.isOpen.value, courses.items.length]).toEqual([true, 10])
})

test('a sub-category that the labels leave empty has no section', async () => {
  const { labels, tap, sections, loaded } = await openCatalogue('type=stalking&c_id=3')
  tap('手臂')
  labels.submitTag()
  await loaded()
  expect(namesOf(sections.items)).toEqual(['上肢力量'])
})
