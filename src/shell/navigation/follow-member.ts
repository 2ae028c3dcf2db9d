import { homeRoute } from '@/config/tab-bar'
import { createPage, type Page } from '../page/page'
import { inTurn } from './navigation'
import { makePage } from './page-loading'
import { livingPages, navigation, setPages, showAgain } from './stack'

let member: number | undefined
/** Who was logged in last, and the newest page that they have had open. */
let former: number | undefined
let lastOfFormer = 0

/** Every page that a login can lead through. They hold nothing of anybody yet, and a login under way needs them. */
export const loginPages = /^pages\/users\/(login|register|register_info|wechat_bind_phone)\//

/**
 * The pages follow whoever is logged in; without an id nobody is. Of what one member has had open, another finds the
 * tabs made anew, and all else closed. The same member finds everything as it was, and so does a visitor who logs in.
 * The page in view, which may have nothing to do with the login, learns of it by being shown.
 */
export async function followMember(id?: number) {
  if (id === member) return
  if (member) lastOfFormer = livingPages.value.at(-1)?.key ?? 0
  member = id
  if (!id) return
  const lastForeign = former && former !== id ? lastOfFormer : 0
  former = id
  const stays = (page: Page) => page.key > lastForeign || loginPages.test(page.route)
  await inTurn(async () => {
    const [lowest] = navigation.stack
    if (!lowest) return
    const stack = navigation.stack.filter(stays)
    if (!stays(lowest) && lowest.options.tab !== undefined)
      stack.unshift(createPage(lowest.route, {}, lowest.options, lowest.component))
    if (!stack.length) stack.push(await makePage(homeRoute))
    showAgain()
    await setPages(stack, navigation.idleTabs.filter(stays), 'none')
  })
}
