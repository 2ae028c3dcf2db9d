/*
 * Checks what `memberRequest` makes of a call's parameters on the way out and of the body on the
 * way back. `line.trouble` sets the answer, and `line.calls` records the query that was sent.
 */
import { expect, test } from 'vitest'
import { useLine } from '../../tests/line'
import { member } from '../../tests/studio'
import { memberRequest, ums } from '.'

// `whole` expects the body untouched. An empty list is still an answer and is taken out of `data`;
// null is not, so the caller gets the object around it.
test.each([
  ['a record', { data: { id: 1 } }, { id: 1 }],
  ['an empty list', { data: [] }, []],
  ['a page of a list', { data: [], current_page: 1, last_page: 1 }, 'whole'],
  ['a list beside its length', { data: [], count: 0 }, 'whole'],
  ['data with a message', { data: null, message: '好' }, 'whole'],
  ['nothing', { data: null }, 'whole'],
  ['the paging alone', { data: 0, pagination: { total: 3 } }, { total: 3 }],
  ['a bare list', [1, 2], 'whole'],
])('answers with %s', async (_, body, answer) => {
  useLine().trouble = () => Response.json(body)
  expect(await memberRequest.get('some/path')).toEqual(answer === 'whole' ? body : answer)
})

test('a restored session asks for its partner record without the id that it has kept', async () => {
  const line = useLine()
  await ums.authService.login(member(1))
  ums.authService.setUser({ partner_id: 12 })
  line.calls = []
  await ums.authService.restoreSession()
  // A call that was never made would give undefined here and fail too.
  expect(line.calls.find(({ path }) => path === 'crm/partner/partner/index')?.query).toBe('')
})

test('names the partner in calls of the partners’ area, once', async () => {
  const line = useLine()
  await ums.authService.login(member(1))
  ums.authService.setUser({ partner_id: 12 })
  line.trouble = () => Response.json({})
  line.calls = []
  await memberRequest.get('crm/partner/member/list', {
    params: { page: 1, name: '小 & 满', status: undefined },
  })
  await memberRequest.get('crm/partner/link/save', { params: { partner_id: 7 } })
  await memberRequest.get('crm/config/detail?name=exclusive_consultant')
  await memberRequest.post('file/upload?bucket=crm')
  // The 12 is added only to the first: the second names 7 itself, `config/detail` is exempt, and
  // the last path does not begin with `crm/`.
  expect(line.calls.map(({ query }) => query)).toEqual([
    'page=1&name=%E5%B0%8F%20%26%20%E6%BB%A1&partner_id=12',
    'partner_id=7',
    'name=exclusive_consultant',
    'bucket=crm',
  ])
})
