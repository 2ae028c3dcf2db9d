/*
 * Builds a stack of pages route by route, ends the login with `backPastLogin` and compares the
 * routes that are left, lowest first. Each row gives the words for the test's name, the stack
 * before and the stack after.
 */
import { expect, test } from 'vitest'
import { pages, push } from '@/shell'
import { inPage } from '../../../tests/in-page'
import { backPastLogin } from './back-past-login'

const login = 'pages/users/login/index'
const account = 'pages/users/login/accountLogin'
const register = 'pages/users/register/index'
const bind = 'pages/users/wechat_bind_phone/index'
const home = 'pages/index/index'
const mine = 'pages/mine/index'
const course = 'pages/course/detail/index'

// Only the run of login pages on top may go. In the first row two of them lie above the course, so
// two are closed. In the fourth the lower login page stays, because the course stands between. In
// the last no other page exists, so the search finds nothing and the app starts again at home.
test.each([
  ['the page that asked', [home, course, login, account], [home, course]],
  [
    'the page that asked, after a registration on the way',
    [home, course, login, account, register],
    [home, course],
  ],
  ['the tab whose quick login led on', [mine, bind, register], [mine]],
  ['the course that a link opened above a login page', [home, login, course, login], [home, login, course]],
  ['home, when nothing stands below', [login, 'pages/users/register_info/index'], [home]],
])('leads back to %s', async (_, [first, ...others], left) => {
  await inPage(() => {}, first)
  // One push at a time: the order of the stack is what the test is about.
  for (const route of others) await push(route)
  await backPastLogin()
  expect(pages().map(({ route }) => route)).toEqual(left)
})
