/*
 * Checks where an invitation leads a member, how line ends in a reason are evened out, and what
 * the counsellor form sends. The form tests start with openForm, which enters as a demo member,
 * opens the create page for an inviter and returns the form together with a filter over the
 * recorded calls. A test then sets fields, submits and compares the create or update requests that
 * went out. The demo member decides the case: "plain" has no earlier application, "vip" has one.
 */
import { expect, test, vi } from 'vitest'
import { pages } from '@/shell'
import { notices } from '@/shell/notices'
import { enterAs } from '@/ums/demo'
import { inPage } from '../../../../tests/in-page'
import { refusal, useLine } from '../../../../tests/line'
import { invitationTarget, withLineBreaks } from './application'
import { useCounsellorForm } from './use-counsellor-form'

test.each([
  [{}, 'create'],
  [{ id: 1, status: 0 }, 'detail'],
  [{ id: 1, status: -1 }, 'result'],
  [{ id: 1, status: 7 }, 'result'],
])('an invitation leads the application %o to the page %s', (application, page) => {
  expect(invitationTarget(application, '2')[0]).toBe(`/pages/partner/advisory/${page}`)
})

// The replacement goes character by character, so "\r\n" comes out as two line feeds: the "\r"
// turns into "\n" and the "\n" after it stays.
test('each kind of line end in a reason counts', () => {
  expect(withLineBreaks('一\r\n二↵三')).toBe('一\n\n二\n三')
})

type Line = ReturnType<typeof useLine>

/**
 * The trouble is set after entering, so that it doesn't touch the login, but before the page
 * opens, so that the form's first requests already meet it.
 */
async function openForm(as: string, inviter = 2, trouble: Line['trouble'] = () => {}) {
  const line = useLine()
  await enterAs(as)
  line.trouble = trouble
  const form = await inPage(useCounsellorForm, `pages/partner/advisory/create?partner_id=${inviter}`)
  // The agreement's title is part of the third complaint, so a submit before its arrival would
  // give a shorter text.
  await vi.waitUntil(() => form.agreementTitle)
  const sent = () => line.calls.filter(({ path }) => /counselor\/(create|update)/.test(path))
  return { form, line, sent }
}

test('the form asks for one missing thing after the other', async () => {
  const { form, sent } = await openForm('plain')
  // The order is that of the checks in submit. Sex has no step, because without an earlier
  // application it starts as 0, which is a valid choice.
  const steps = [
    ['请输入姓名', () => (form.fields.name = '林小满')],
    ['请选择生日', () => (form.fields.birthday = '1993-06-18')],
    ['请阅读并勾选顾问合作协议', () => (form.agrees = true)],
  ] as const
  for (const [complaint, mend] of steps) {
    await form.submit()
    expect(notices.toast?.text).toBe(complaint)
    mend()
  }
  // Two taps at the same moment must leave a single application.
  await Promise.all([form.submit(), form.submit()])
  expect(sent().map(({ body }) => body)).toEqual([
    { partner_id: '2', name: '林小满', sex: 0, birthday: '1993-06-18', introduce: '' },
  ])
  expect(pages().at(-1)).toMatchObject({
    route: 'pages/partner/advisory/result',
    query: { isCreate: 'true' },
  })
})

test('an earlier application fills the form and is changed', async () => {
  const { form, sent } = await openForm('vip')
  await vi.waitUntil(() => form.fields.name)
  form.agrees = true
  await form.submit()
  expect(sent()).toMatchObject([
    { path: 'crm/member/counselor/update', body: { id: expect.any(Number), name: '小念', sex: 1 } },
  ])
})

test('an application moves to another inviter only when the member agrees', async () => {
  const { form, sent } = await openForm('vip', 77)
  await vi.waitUntil(() => form.fields.name)
  form.agrees = true
  // A refusal ends submit before any request, so 0 calls are expected; consent sends one, and
  // Number(agrees) gives just these counts.
  for (const agrees of [false, true]) {
    const submitted = form.submit()
    await vi.waitUntil(() => notices.dialogs[0])
    notices.dialogs[0]!.answer(agrees)
    // The studio knows no such partner.
    await submitted.catch(() => undefined)
    expect(sent()).toHaveLength(Number(agrees))
  }
})

test('an earlier application that comes late is changed all the same, and takes nothing back that was typed', async () => {
  // The first request for the earlier application fails, so the form opens empty. Once the trouble
  // is lifted, submit asks again, finds an id and therefore updates. Sex was never touched and
  // comes from the late answer as 1, while the typed name and birthday stay.
  const { form, line, sent } = await openForm('vip', 2, ({ path }) =>
    path.endsWith('counselor/detail') ? refusal(500) : undefined,
  )
  form.fields.name = '林小满'
  form.fields.birthday = '1993-06-18'
  form.agrees = true
  line.trouble = () => {}
  await form.submit()
  expect(sent()).toMatchObject([
    {
      path: 'crm/member/counselor/update',
      body: { id: expect.any(Number), name: '林小满', birthday: '1993-06-18', sex: 1 },
    },
  ])
})
