/*
 * Runs useVideoList for the kinds in listKinds and judges it mostly by the questions recorded on
 * the line: which one a list opens with, and which follow a choice, a sort or a return. The open
 * helper mounts a list, waits for its first page and hands the list back with two helpers of its
 * own, asked and pick. A test that needs a bad answer sets the line's trouble, before the list
 * opens or halfway through.
 */
import { expect, test, vi } from 'vitest'
import { back, push } from '@/shell'
import { ums } from '@/ums'
import { inPage } from '../../../../tests/in-page'
import { refusal, useLine } from '../../../../tests/line'
import { member } from '../../../../tests/studio'
import { listKinds } from './kinds'
import { useVideoList } from './use-video-list'

type Name = keyof typeof listKinds
const listPath = 'mix/video/index/list'

/**
 * The default line is made anew at each call, so the questions counted belong to this list alone.
 * A test passes its own line when it has to change the answers later.
 */
async function open(name: Name, query = '', line = useLine()) {
  const list = await inPage(() => useVideoList(listKinds[name]), `pages/video/${name}/index${query}`)
  const settled = () => vi.waitFor(() => expect(list.videoList.busy).toBe(false))
  await settled()
  return {
    ...list,
    /** The list's questions, without the size that they all have. */
    asked: () =>
      line.calls.filter(({ path }) => path === listPath).map((call) => call.query.replace('size=20&', '')),
    // The groups load on their own and may come after the first page, hence the wait for a filter
    // of that name in any group.
    async pick(name: string) {
      list.choose(
        await vi.waitUntil(() =>
          list.groups.flatMap(({ filters }) => filters).find((one) => one.name === name),
        ),
      )
      // A choice starts its question without handing back a promise, so the end shows only in
      // busy.
      await settled()
    },
  }
}

/** A studio that answers one kind of call in another way. */
function lineWhere(part: string, answer: () => Response) {
  const line = useLine()
  // Undefined lets a call go on to its usual answer, so only paths with this ending are disturbed.
  line.trouble = ({ path }) => (path.endsWith(part) ? answer() : undefined)
  return line
}

// An id that no filter has falls back to the first one: 99 opens genre 1. The novice list ignores
// the address altogether, so 12 still opens 11.
test.each<[Name, string, string]>([
  ['genre', '?id=3', 'video_genre_id=3'],
  ['genre', '?id=99', 'video_genre_id=1'],
  ['coach', '', 'coach_id=1'],
  ['category', '?id=2', 'is_free=0&video_position_id=2'],
  ['novice', '?id=12', 'category_id=11'],
  ['playback', '', 'category_id=21'],
  ['work', '', 'category_id=30'],
  ['free', '', 'is_free=1'],
])('the list "%s%s" opens with %s', async (name, query, question) => {
  const { asked, videoList } = await open(name, query)
  expect(asked()).toEqual([`page=1&${question}`])
  expect(videoList.items).not.toHaveLength(0)
})

/**
 * Gives a function, because the body of a Response can be read only once and each call needs a
 * fresh one.
 */
const tag = (categoryTag: object | null) => () => Response.json({ data: { categoryTag } })

// Without its filters a 'named' list still asks, unfiltered, while a 'first' list asks nothing.
// For a whole tag, null means no question, but a tag without an id gives a question without
// category_id.
test.each<[Name, string, () => Response, string[]]>([
  ['genre', 'genre/list', () => refusal(500), ['page=1']],
  ['novice', 'tags', () => refusal(500), []],
  ['novice', 'tags', tag({ id: 1, children: [{ id: 2, authorization: false }] }), []],
  ['work', 'tags', tag(null), []],
  ['work', 'tags', tag({}), ['page=1']],
])('the list "%s" with no use of its %s (%#)', async (name, part, answer, questions) => {
  const { asked, videoList } = await open(name, '', lineWhere(part, answer))
  expect(asked()).toEqual(questions)
  expect(videoList.failed).toBe(false)
})

test('one filter of all groups counts, and the sort outlives it', async () => {
  const { pick, sortBy, asked } = await open('all')
  sortBy(2)
  await pick('流瑜伽')
  await pick('付费')
  await pick('更早')
  // The last three questions are those of the picks; the ones from opening and from the bare sort
  // come before them.
  expect(asked().slice(-3)).toEqual([
    'page=1&video_genre_id=2&sort=2',
    'page=1&is_free=0&sort=2',
    `page=1&year=${new Date().getFullYear() - 7}&year_operator=%3C&sort=2`,
  ])
})

// Both lists open with the filter that is then chosen again. Only the coach list has
// reloadsAtSameChoice, so it asks twice and the genre list once.
test.each<[Name, string, number]>([
  ['genre', '哈他瑜伽', 1],
  ['coach', '周以宁', 2],
])('in the list "%s", choosing %s once more makes %s questions in all', async (name, chosen, count) => {
  const { pick, asked } = await open(name)
  await pick(chosen)
  expect(asked()).toHaveLength(count)
})

test.each<[Name, number]>([
  ['free', 2],
  ['all', 1],
])('after a return the list "%s" has asked %s times', async (name, count) => {
  const { asked } = await open(name)
  await push('/pages/video/detail/index')
  await back()
  await vi.waitFor(() => expect(asked()).toHaveLength(count))
})

test('a refused category is locked until another is answered; a broken server locks nothing', async () => {
  const line = lineWhere('index/list', () => refusal(403))
  const { isLocked, pick } = await open('novice', '', line)
  expect(isLocked.value).toBe(true)
  // The panel's filters have come by now, so the next list question is the one that meets the 500.
  line.trouble = () => refusal(500)
  await pick('基础体式')
  expect(isLocked.value).toBe(false)
})

test('a filter whose list does not come leaves the cards as they were', async () => {
  const line = useLine()
  const { pick, videoList } = await open('all', '', line)
  const before = videoList.items
  // The filter picked next comes from freeList, which asks no server, so it can be chosen although
  // every call is refused from here on.
  line.trouble = () => refusal(500)
  await pick('付费')
  expect(videoList).toMatchObject({ items: before, failed: true })
})

test('the staff find their own videos among all', async () => {
  // The line is made before the login and then handed to open, which would otherwise make a second
  // one.
  const line = useLine()
  await ums.authService.login(member(3))
  const { pick, videoList } = await open('all', '', line)
  await pick('门店内训')
  expect(videoList.items).toMatchObject([{ is_internal: true }])
})
