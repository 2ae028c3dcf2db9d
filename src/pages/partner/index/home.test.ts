/*
 * Runs the partner home and the contact form as pages without their templates and checks what they
 * leave behind: notes in storage, the session's user, the page stack and the bodies sent. A test
 * sets up its line with `useLine` before `enterAs` logs a member in, and only then opens the page.
 * The partner's answer can arrive after the page has opened, so checks that depend on it wait for
 * a condition or let the event loop turn once.
 */
import { setImmediate as settled } from 'node:timers/promises'
import { describe, expect, test, vi } from 'vitest'
import { pages, push, storage } from '@/shell'
import { notices } from '@/shell/notices'
import { useAppStore } from '@/store'
import { ums } from '@/ums'
import { enterAs } from '@/ums/demo'
import { inPage } from '../../../../tests/in-page'
import { refusal, useLine, type Call } from '../../../../tests/line'
import { readRole, rememberRole, roleLabel } from '../roles'
import { copyToSession } from './session-partner'
import { useContactForm } from './use-contact-form'
import { usePartnerHome } from './use-partner-home'

/**
 * Singles out the request for the partner's record, so that a test can alter or delay that answer
 * and leave the login and the gift alone.
 */
const asksPartner = ({ path }: Call) => path === 'crm/partner/partner/index'
const openHome = () => inPage(usePartnerHome, 'pages/partner/index/index')
/**
 * The order is that of the `stored` column below: group, then 'teacher' or 'child', then status.
 */
const storedRole = () => ['type', 'allow_child', 'status'].map((key) => storage.get(`partner_${key}`))

describe('the partner home', () => {
  test.each([
    ['partner', '城市合伙人', ['sales', 'teacher', 1], { partner_name: '顾晚舟' }],
    ['mentor', '导师', ['advisory', 'teacher', 1], { partner_name: '沈清和', parent_id: '1' }],
    ['counsellor', '顾问', ['advisory', 'child', 1], { partner_name: '许知夏', parent_id: '2' }],
  ])('knows the %s as %s', async (as, label, stored, query) => {
    useLine()
    await enterAs(as)
    const home = await openHome()
    // `rememberRole` runs only once the partner's answer is in, so this wait also ensures that
    // `home.partner` is there for the next lines.
    await vi.waitFor(() => expect(storedRole()).toEqual(stored))
    expect(roleLabel(home.partner!)).toBe(label)
    await home.openTeam()
    // The group in storage is also the folder, so mentor and counsellor both land in
    // advisory/list.
    expect(pages().at(-1)?.route).toBe(`pages/partner/${stored[0]}/list`)
    expect(pages().at(-1)?.query).toEqual(query)
  })

  // Recruiting needs both notes. With allow_child 0 'child' is stored and only recruiting is lost;
  // status -2 equals `restricted` and takes both rights, even from one with allow_child 1.
  test.each([
    [{ type: 1, allow_child: 1, status: 1 }, true, true],
    [{ type: 1, allow_child: 0, status: 1 }, true, false],
    [{ type: 1, allow_child: 1, status: -2 }, false, false],
  ])('leaves word that %j may promote: %s, and recruit: %s', (partner, mayPromote, mayRecruit) => {
    rememberRole(partner)
    expect(readRole()).toMatchObject({ mayPromote, mayRecruit })
  })

  test('hands each code to the posters under its own name', async () => {
    useLine()
    await enterAs('partner')
    // Each value is different, so two fields swapped in `copyToSession` would show.
    const codes = {
      wechat_link: 'own link',
      wechat_qrcode: 'own code',
      wechat_qrcode_path: 'path of the own code',
      enterprise_wechat_link: 'company’s link',
      enterprise_wechat_qrcode: 'company’s code',
      enterprise_wechat_qrcode_path: 'path of the company’s code',
      wechat_service_account_qrcode: 'account to follow',
    }
    copyToSession(codes)
    expect(useAppStore().userInfo).toMatchObject(codes)
  })

  test('keeps the partner in a session that is loaded anew, or begun anew by the same member', async () => {
    useLine()
    await enterAs('mentor')
    const home = await openHome()
    await vi.waitUntil(() => home.partner)
    // The home isn't opened again after this. The codes can return only because `keepInSession`
    // copies the answer it already holds once the user comes without a name.
    await ums.authService.restoreSession()
    await vi.waitUntil(() => useAppStore().userInfo.enterprise_wechat_link)
    await push('pages/partner/index/counselorIndex')
    ums.authService.expire()
    // The watcher on id and name isn't a sync one. This turn lets it see the ended session before
    // the same member logs in again.
    await settled()
    await enterAs('mentor')
    await vi.waitUntil(() => useAppStore().userInfo.enterprise_wechat_link)
  })

  test('keeps a partner without a name once, not without end', async () => {
    const line = useLine()
    await enterAs('mentor')
    const { partner_id: id } = useAppStore().userInfo
    // Without a name, `!name` in `keepInSession` stays true even after a copy. What ends the round
    // is that the watcher fires only when the id or the name changes.
    line.trouble = (call) => (asksPartner(call) ? Response.json({ data: { id } }) : undefined)
    // Spied on only after the login, so that the login's own calls aren't counted.
    const setUser = vi.spyOn(ums.authService, 'setUser')
    const home = await openHome()
    await vi.waitUntil(() => home.partner)
    await settled()
    // One copy comes from the answer itself and at most one more from the watcher on id and name.
    expect(setUser.mock.calls.length).toBeLessThan(3)
  })

  test('gives way to the mine tab when the partner can’t be had', async () => {
    const line = useLine()
    await enterAs('mentor')
    line.trouble = (call) => (asksPartner(call) ? refusal(422, '', '合作已结束') : undefined)
    await openHome()
    await vi.waitUntil(() => pages().at(-1)?.route === 'pages/mine/index')
    expect(notices.toast?.text).toBe('合作已结束')
    // The loader throws the error again after its toast, so no answer reaches `rememberRole`.
    expect(storage.get('partner_type')).toBeUndefined()
  })

  test('doesn’t revive a member who has logged out by a late answer', async () => {
    const line = useLine()
    await enterAs('mentor')
    // Held back before the page opens, since the first show already sends the request. Letting go
    // after `endSession` gives the order against which `onShow` checks `isLogin`.
    const letGo = line.holdBack(asksPartner)
    await openHome()
    ums.authService.endSession()
    letGo()
    await settled()
    expect(useAppStore()).toMatchObject({ isLogin: false, userInfo: {} })
    expect(storage.get('partner_type')).toBeUndefined()
  })
})

describe('the contact form', () => {
  type Form = ReturnType<typeof useContactForm>
  const link = 'https://work.example/1'
  // Url and path differ because the form keeps both but sends only the path.
  const enterprise = {
    promotion_type: 0,
    enterprise_wechat_link: link,
    enterprise_wechat_qrcode: 'url',
    enterprise_wechat_qrcode_path: 'path',
  }

  test.each([
    [
      'an emptied link',
      enterprise,
      (form: Form) => (form.wechatData.link = ''),
      [{ enterprise_wechat_link: null, enterprise_wechat_qrcode: 'path' }],
    ],
    [
      'a removed picture',
      enterprise,
      (form: Form) => form.removePicture(),
      [{ enterprise_wechat_link: link, enterprise_wechat_qrcode: null }],
    ],
    ['a link without https', enterprise, (form: Form) => (form.wechatData.link = 'work.example'), []],
    [
      'a picture that came without its path',
      { ...enterprise, enterprise_wechat_qrcode_path: null },
      () => {},
      [{ enterprise_wechat_link: link }],
    ],
    ['a personal contact without a picture', { ...enterprise, promotion_type: 1 }, () => {}, [{}]],
  ])('sends for %s', async (_, contact, edit, bodies) => {
    const line = useLine()
    await enterAs('mentor')
    // Set before the form opens: with a `promotion_type` in the session, the form doesn't ask for
    // the partner first.
    ums.authService.setUser(contact)
    const form = await inPage(useContactForm, 'pages/partner/index/counselorIndex')
    edit(form)
    // Both saves start together, and `once` lets a single one through, hence one body at most in
    // each row.
    await Promise.all([form.save(), form.save()])
    // `toEqual` takes an undefined field for a missing one. A picture without its path is
    // therefore not sent, while null, which empties the field, has to be there.
    expect(line.calls.filter(({ path }) => path.endsWith('partner/update')).map(({ body }) => body)).toEqual(
      bodies,
    )
  })
})
