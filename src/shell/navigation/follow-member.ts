import { homeRoute } from '@/config/tab-bar'
import { createPage, type Page } from '../page/page'
import { inTurn } from './navigation'
import { makePage } from './page-loading'
import { livingPages, navigation, setPages, showAgain, topPage } from './stack'

let member: number | undefined
/** Who was logged in last, and the newest page that they have had open. */
let former: number | undefined
let lastOfFormer = 0

/** Every page that a login can lead through. They hold nothing of anybody yet, and a login under way needs them. */
export const loginPages = /^pages\/users\/(login|register|register_info|wechat_bind_phone)\//

/**
 * Areas in whose addresses members carry their own ids or phone number: to another they would show the former's. An
 * invitation to become a counsellor names somebody else.
 */
const ownAreas = /^pages\/(coachmanage|partner(?!\/advisory\/apply$)|business|users\/user_(img|bind))\//
/** So do a web page that was given the member's token, and an activity's flow that was opened for a registration. */
const namesMember = ({ route, query }: Page) =>
  ownAreas.test(route) ||
  /[?&]token=/.test(query.url ?? '') ||
  (route === 'pages/activity/segment/index' && Boolean(query.user_id))

/**
 * The pages follow whoever is logged in; without an id nobody is. What one member has had open is made anew for
 * another, or closed when its address names the former. The same member finds everything as it was, and so does a
 * visitor who logs in. The page in view, which may have nothing to do with the login, learns of it by being shown.
 */
export async function followMember(id?: number) {
  if (id === member) return
  if (member) lastOfFormer = livingPages.value.at(-1)?.key ?? 0
  member = id
  if (!id) return
  const lastForeign = former && former !== id ? lastOfFormer : 0
  former = id
  const isForeign = (page: Page) => page.key <= lastForeign && !loginPages.test(page.route)
  await inTurn(async () => {
    if (!topPage.value) return
    const stack = navigation.stack
      .filter((page) => !isForeign(page) || !namesMember(page))
      .map((page) =>
        isForeign(page) ? createPage(page.route, page.query, page.options, page.component) : page,
      )
    if (!stack.length) stack.push(await makePage(homeRoute))
    showAgain()
    await setPages(
      stack,
      navigation.idleTabs.filter((page) => !isForeign(page)),
      'none',
    )
  })
}
