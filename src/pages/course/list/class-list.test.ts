/*
 * Runs `useStudio` and `useClasses` together in one page, as the list does, and checks which
 * requests go out when the studio, level or day changes or the member comes back. `openList`
 * stores a choice and waits for the first answer; `asked` reads the bodies of the list requests
 * from the recorded calls.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { nextTick } from 'vue'
import { back, push, reopen, storage } from '@/shell'
import { inPage } from '../../../../tests/in-page'
import { useLine } from '../../../../tests/line'
import { useClasses } from './use-classes'
import { useStudio } from './use-studio'

const noon = new Date(2030, 0, 31, 12).getTime()
let line: ReturnType<typeof useLine>
beforeEach(() => {
  // Only `Date` is faked, so "today" is fixed while real timers go on running.
  vi.useFakeTimers({ now: noon, toFake: ['Date'] })
  line = useLine()
  return () => vi.useRealTimers()
})

async function openList(city_id?: string) {
  storage.set('city_id', city_id)
  const page = await inPage(() => {
    const studio = useStudio('1', false)
    return { studio, classes: useClasses(() => studio.id) }
  })
  await idle(page)
  return page
}
/**
 * Both conditions are needed: the answer of an earlier load can still be there while the next one
 * is under way.
 */
const idle = ({ classes }: { classes: ReturnType<typeof useClasses> }) =>
  vi.waitUntil(() => classes.list.answer && !classes.list.busy)

const asked = () => line.calls.filter(({ path }) => path.endsWith('course-plan/list')).map(({ body }) => body)

// There is no studio 99, so the first of the list stands in, but the stored choice must not be
// overwritten by it.
test.each([
  [undefined, '静安店'],
  ['3', '西湖店'],
  ['99', '静安店'],
])('the choice "%s" shows %s and stays as it is', async (choice, name) => {
  const { studio } = await openList(choice)
  await vi.waitUntil(() => studio.studio)
  expect(studio.studio!.name).toBe(name)
  expect(storage.get('city_id')).toBe(choice)
})

test('a level goes along to a studio that has it, and is forgotten by one that has not', async () => {
  const page = await openList('1')
  // Leaving and coming back makes `useStudio` read the stored choice again. The tick lets the new
  // id reach the list first; otherwise `idle` could pass on the old studio's finished answer.
  const chosen = async (hall: string) => {
    storage.set('city_id', hall)
    await push('pages/course/group/index')
    await back()
    await nextTick()
    await idle(page)
    return asked().at(-1)
  }
  await vi.waitUntil(() => page.classes.levels)
  page.classes.level = 2
  expect(await chosen('2')).toMatchObject({ hall_id: 2, course_level_id: 2 })
  // `toEqual` overlooks keys that are undefined, so a forgotten level may still be present as an
  // undefined `course_level_id`.
  expect(await chosen('3')).toEqual({ hall_id: 3, date: '2030-01-31', page: 1, size: 10 })
  expect(asked()).not.toContainEqual(expect.objectContaining({ hall_id: 3, course_level_id: 2 }))
  // The level was dropped at studio 3 and doesn't come back with the studio where it was chosen.
  expect(await chosen('1')).toEqual({ hall_id: 1, date: '2030-01-31', page: 1, size: 10 })
})

test('whoever comes back is shown the first page anew', async () => {
  const { classes } = await openList('1')
  await classes.list.loadMore()
  await push('pages/course/detail/index')
  await back()
  await vi.waitUntil(() => classes.list.items.length === 10)
  expect(asked().at(-1)).toMatchObject({ page: 1, size: 10 })
})

test('the chosen day outlives a page opened anew, but not the night', async () => {
  const page = await openList('1')
  page.classes.day = '2030-02-01'
  // The watcher in `useDay` has to write the day into the page's query before the page is
  // reopened, since the new one reads it from there.
  await nextTick()
  line.calls.length = 0
  await reopen()
  await vi.waitUntil(() => asked().length)
  expect(asked()).toMatchObject([{ date: '2030-02-01' }])

  // The chosen 1 February now lies before today, 3 February, and has to give way.
  vi.setSystemTime(new Date(2030, 1, 3, 8))
  await push('pages/course/group/index')
  await back()
  await vi.waitUntil(() => asked().at(-1)?.date === '2030-02-03')
})

test('a late answer for another day is dropped', async () => {
  const page = await openList('1')

  // Holds the answer for 1 February until `letGo`, by which time the day has been changed back.
  const letGo = line.holdBack(({ body }) => body.date === '2030-02-01')
  page.classes.day = '2030-02-01'
  await nextTick()
  expect(page.classes.list.items).toEqual([])

  page.classes.day = '2030-01-31'
  await nextTick()

  letGo()
  await idle(page)
  expect(new Set(page.classes.list.items.map(({ date }) => date))).toEqual(new Set(['2030-01-31']))
})
