import { expect, expectTypeOf, test } from 'vitest'
import type { CommunityList, PagedList } from '@/api/types'
import { questions } from '../../../tests/questions'
import { usePagedList } from './use-paged-list'

interface Post {
  id: number
  started_at?: string
}
const posts = (...ids: number[]): Post[] => ids.map((id) => ({ id }))
const ids = (list: { items: Post[] }) => list.items.map((post) => post.id)
const numbered = (page: number, last: number, ...rows: number[]): PagedList<Post> => ({
  data: posts(...rows),
  current_page: page,
  last_page: last,
  total: 45,
})

test('grows page by page, one load at a time, and ends with the last', async () => {
  const { ask, asked } = questions<PagedList<Post>, [number]>()
  const list = usePagedList(ask)
  void list.loadMore()
  void list.loadMore()
  expect(asked.length).toBe(1)
  await asked[0]!.answer(numbered(1, 2, 1, 2))
  void list.loadMore()
  await asked[1]!.answer(numbered(2, 2, 3))
  expect(ids(list)).toEqual([1, 2, 3])
  expect(list).toMatchObject({ more: false, busy: false, total: 45 })
  void list.loadMore()
  expect(asked.map((question) => question.args)).toEqual([[1], [2]])
})

test('a page that failed is asked for again', async () => {
  const { ask, asked } = questions<PagedList<Post>, [number]>()
  const list = usePagedList(ask)
  void list.loadMore()
  await asked[0]!.answer(numbered(1, 3, 1))
  void list.loadMore()
  await asked[1]!.fail()
  expect(list).toMatchObject({ failed: true, busy: false, more: true })
  expect(ids(list)).toEqual([1])
  void list.loadMore()
  expect(asked[2]!.args).toEqual([2])
})

test('another question starts empty and drops what the old one still answers', async () => {
  const { ask, asked } = questions<PagedList<Post>, [number]>()
  const list = usePagedList(ask)
  void list.loadMore()
  await asked[0]!.answer(numbered(1, 3, 1))
  void list.loadMore()
  void list.reload()
  expect(ids(list)).toEqual([])
  await asked[2]!.answer(numbered(1, 1, 7))
  await asked[1]!.answer(numbered(2, 3, 2))
  expect(ids(list)).toEqual([7])
  expect(list).toMatchObject({ more: false, busy: false })
})

test('a refresh keeps the rows until its answer, and when it fails', async () => {
  const { ask, asked } = questions<PagedList<Post>, [number]>()
  const list = usePagedList(ask)
  void list.loadMore()
  await asked[0]!.answer(numbered(1, 2, 1))
  void list.loadMore()
  await asked[1]!.answer(numbered(2, 3, 2))
  void list.refresh()
  await asked[2]!.fail()
  expect(ids(list)).toEqual([1, 2])
  expect(list.failed).toBe(false)
  void list.refresh()
  await asked[3]!.answer(numbered(1, 3, 9))
  expect(ids(list)).toEqual([9])
  void list.loadMore()
  expect(asked[4]!.args).toEqual([2])
})

test.each([
  ['the community', { data: posts(1), page: 1, totalPage: 2 }, true],
  ['a page in a record', { list: numbered(1, 2, 1), total: 45 }, true],
  ['a page beside counts', { data: numbered(1, 1, 1), count: { normal: 1 } }, false],
  ['a bare list', posts(1), false],
])('reads the form of %s', async (_, answer, more) => {
  const list = usePagedList(async (): Promise<unknown> => answer)
  await list.loadMore()
  expect(list.items).toEqual([{ id: 1 }])
  expect(list.more).toBe(more)
})

test('rows that are to be replaced outlast a failure, and are never continued by the other list', async () => {
  const { ask, asked } = questions<Post[], [string | undefined]>()
  const list = usePagedList(ask, { by: 'id', size: 2 })
  void list.loadMore()
  await asked[0]!.answer(posts(8, 7))
  void list.replace()
  expect([ids(list), list.outdated]).toEqual([[8, 7], true])
  await asked[1]!.fail()
  expect([ids(list), list.failed]).toEqual([[8, 7], true])
  void list.loadMore()
  await asked[2]!.answer(posts(3))
  expect([asked[2]!.args, ids(list), list.outdated]).toEqual([[undefined], [3], false])
})

test('a list without page numbers goes on behind its last row', async () => {
  const { ask, asked } = questions<Post[], [string | undefined]>()
  const list = usePagedList(ask, { by: 'id', size: 2 })
  void list.loadMore()
  await asked[0]!.answer(posts(8, 7))
  void list.loadMore()
  await asked[1]!.answer(posts(6))
  expect(asked.map((question) => question.args)).toEqual([[undefined], ['7']])
  expect(ids(list)).toEqual([8, 7, 6])
  expect(list.more).toBe(false)
})

test('rows have the type that the server call answers', () => {
  const feed = async (page: number): Promise<CommunityList<Post>> => ({ data: [], page, totalPage: 1 })
  const members = async (page: number) => ({ list: numbered(page, 1), today: 3 })
  expectTypeOf(usePagedList((page) => feed(page)).items).toEqualTypeOf<Post[]>()
  expectTypeOf(usePagedList((page) => members(page)).items).toEqualTypeOf<Post[]>()
  expectTypeOf(usePagedList((page) => members(page)).answer?.today).toEqualTypeOf<number | undefined>()
  const records = async (query: { before?: string }): Promise<Post[]> => posts(Number(query.before))
  expectTypeOf(
    usePagedList((before) => records({ before }), { by: 'started_at', size: 20 }).items,
  ).toEqualTypeOf<Post[]>()
  // @ts-expect-error there is no such field
  usePagedList((before) => records({ before }), { by: 'nothing', size: 20 })
})
