/*
 * Pins down in tables how empty answers differ from confirmations, and how rows come out of each
 * form of list.
 */
import { expect, test } from 'vitest'
import { saysNothing, listOf, recordOf } from './answers'

// A success message with null data is neither empty nor readable.
test.each([
  [undefined, true, false],
  ['', true, false],
  [{}, true, false],
  [[], true, false],
  [{ data: null }, true, false],
  [{ data: null, message: '' }, true, false],
  [{ data: false, message: '失败' }, true, false],
  [{ data: null, message: '操作成功' }, false, false],
  [{ id: 0 }, false, true],
  [{ data: [], current_page: 1, last_page: 1 }, false, true],
  [true, false, true],
])('%j is empty: %s, and can be read: %s', (answer, empty, readable) => {
  expect(saysNothing(answer)).toBe(empty)
  // `toBe` demands the very same object, so a page keeps its envelope.
  expect(recordOf(answer)).toBe(readable ? answer : undefined)
})

test.each([
  [[1], [1]],
  [{ data: [1] }, [1]],
  [{ items: { data: [1] } }, [1]],
  [{ list: null }, []],
  [{ data: null }, []],
  [{}, []],
  [null, []],
])('the rows of %j', (answer, rows) => expect(listOf(answer)).toEqual(rows))
