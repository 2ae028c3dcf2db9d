import { expect, test } from 'vitest'
import { isEmpty, listOf } from './answers'

test.each([
  [undefined, true],
  ['', true],
  [{}, true],
  [[], true],
  [{ data: null }, true],
  [{ data: false, message: '' }, true],
  [{ id: 0 }, false],
  [{ data: [], current_page: 1, last_page: 1 }, false],
  [true, false],
])('%j is empty: %s', (answer, empty) => expect(isEmpty(answer)).toBe(empty))

test.each([
  [[1], [1]],
  [{ data: [1] }, [1]],
  [{ items: { data: [1] } }, [1]],
  [{ list: null }, []],
  [{ data: null }, []],
  [{}, []],
  [null, []],
])('the rows of %j', (answer, rows) => expect(listOf(answer)).toEqual(rows))
