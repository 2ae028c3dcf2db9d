/*
 * Mounts a paged list on questions that the test answers or fails by hand, one by one in the order
 * asked. Each step compares the whole visible text, so a leftover row or a wrong closing line
 * shows up at once. The list's state is made outside the component, which lets a test call for
 * more or refresh it directly.
 */
import { expect, onTestFinished, test } from 'vitest'
import { createApp, defineComponent, h, nextTick, provide } from 'vue'
import type { PagedList as Answer } from '@/api/types'
import { usePagedList } from '@/hooks/asking/use-paged-list'
import { createPage, pageKey } from '@/shell/page/page'
import { questions } from '../../../tests/questions'
import PagedList from './PagedList.vue'

interface Course {
  id: string
  name: string
}

function openList() {
  const { ask, asked } = questions<Answer<Course>, [number]>()
  const courses = usePagedList(ask)
  const page = defineComponent(() => {
    provide(pageKey, createPage('pages/index/index', {}, {}, {}))
    return () =>
      h(PagedList, { of: courses, empty: '暂无课程' }, { default: ({ item }: { item: Course }) => item.name })
  })
  const el = document.createElement('div')
  const app = createApp(page)
  app.mount(el)
  onTestFinished(() => app.unmount())
  return {
    asked,
    courses,
    text: () => el.textContent,
    // Throws when no button is drawn, so pressing also proves that a retry is offered.
    press: () => el.querySelector('button')!.click(),
  }
}

/**
 * The last page is fixed at 2: an answer for page 1 leaves more to load, one for page 2 ends the
 * list.
 */
const answer = (current_page: number, ...names: string[]): Answer<Course> => ({
  data: names.map((name) => ({ id: name, name })),
  current_page,
  last_page: 2,
  total: 2,
})

test('a list loads by itself, and what failed can be asked for again', async () => {
  // Nothing has called for a load yet, so this first question comes from mounting the list.
  const { asked, courses, text, press } = openList()
  expect(text()).toBe('')
  await asked[0]!.fail()
  expect(text()).toBe('加载失败，请稍后再试重试')
  press()
  await asked[1]!.answer(answer(1, '流瑜伽'))
  expect(text()).toBe('流瑜伽正在加载...')

  void courses.loadMore()
  await asked[2]!.fail()
  expect(text()).toBe('流瑜伽加载失败，点击重试')
  press()
  await asked[3]!.answer(answer(2, '阴瑜伽'))
  expect(text()).toBe('流瑜伽阴瑜伽暂无更多')
})

test('an empty list says so, and goes on saying it while it is asked for again', async () => {
  const { asked, courses, text } = openList()
  await asked[0]!.answer(answer(2))
  expect(text()).toBe('暂无课程')
  void courses.refresh()
  // The refresh is still unanswered here; the tick lets a wrongly blanked list show itself.
  await nextTick()
  expect(text()).toBe('暂无课程')
  // The server may answer nothing at all.
  await asked[1]!.answer(null!)
  expect(text()).toBe('暂无课程')
})

test('a row that comes twice, since others came in front meanwhile, leaves nothing behind', async () => {
  const { asked, courses, text } = openList()
  await asked[0]!.answer(answer(1, '甲', '乙', '丙'))
  void courses.loadMore()
  await asked[1]!.answer(answer(2, '丙', '丁'))
  void courses.refresh()
  // 丙 stood on both earlier pages. After the refresh each row must appear once, and 丁 must be
  // gone.
  await asked[2]!.answer(answer(2, '新', '甲', '乙', '丙'))
  expect(text()).toBe('新甲乙丙暂无更多')
})
