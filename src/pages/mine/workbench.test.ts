/*
 * A single organisation wins whatever was chosen last; among several, only a remembered id that is
 * still listed counts.
 */
import { expect, test } from 'vitest'
import { ownOrg } from './workbench'

test.each([
  [[1], undefined, 1],
  [[1], '2', 1],
  [[1, 2], '2', 2],
  [[1, 2], '3', undefined],
  [[1, 2], undefined, undefined],
  [[], '1', undefined],
])('a coach of %j who chose %s last works at %s', (ids, last, expected) => {
  const orgs = ids.map((id) => ({ id, name: '', key: '' }))
  expect(ownOrg(orgs, last)?.id).toBe(expected)
})
