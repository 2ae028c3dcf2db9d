import { beforeEach, expect, test } from 'vitest'
import { memberApi } from '@/api/MemberApi'
import { back, pages, push } from '@/shell'
import { notices } from '@/shell/notices'
import { ums } from '@/ums'
import { inPage } from '../../../tests/in-page'
import { refusal, useLine } from '../../../tests/line'
import { member } from '../../../tests/studio'
import { needLogin } from '../account/need-login'
import { tellFailure, tellRefusal } from './failures'

let line: ReturnType<typeof useLine>
beforeEach(async () => {
  line = useLine()
  await inPage(() => {}, 'pages/mine/index')
  await ums.authService.login(member(1))
})

const save = () => memberApi.updateMemberInfo({ nickname: '晨光' })
const failed = (error: unknown) => tellFailure(error, '修改失败')

test.each([tellRefusal, failed])(
  'who was logged out from another phone learns of it at the next tap, and can log in',
  async (tell) => {
    line.trouble = () => refusal(401)
    await save().catch((error) => tell(error))
    expect(notices.toast?.text).toBe('登录已过期，请重新登录')
    await expect.poll(() => pages().at(-1)?.route).toBe('pages/users/login/index')
  },
)

test('and at the next page, when that one asks for the account by itself', async () => {
  await push('pages/users/user_setting/index')
  line.trouble = () => refusal(401)
  await expect(memberApi.getUserInfo()).rejects.toThrow('登录已过期，请重新登录')
  await expect.poll(() => pages().at(-1)?.route).toBe('pages/users/login/index')
})

test('a page that asks by itself opens no second login', async () => {
  line.trouble = () => refusal(401)
  await save().catch((error) => tellRefusal(error))
  await back()
  needLogin({ once: true })
  await push('pages/news/index')
  expect(pages().map(({ route }) => route)).toEqual(['pages/mine/index', 'pages/news/index'])
})

test.each([
  [400, '昵称太长'],
  [422, '修改失败'],
])('a form without a reason of its own leaves the word to the server: %i', async (status, words) => {
  line.trouble = () => refusal(status, '', '昵称太长')
  await save().catch(failed)
  await expect.poll(() => notices.toast?.text).toBe(words)
})
