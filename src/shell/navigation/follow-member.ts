import { createPage } from '../page/page'
import { inTurn } from './navigation'
import { livingPages, navigation, setPages, showAgain, topPage } from './stack'

let member: number | undefined
/** Who was logged in last, and the newest page that they have had open. */
let former: number | undefined
let lastOfFormer = 0

/**
 * The pages follow whoever is logged in; without an id nobody is. What one member has had open is made anew for
 * another. The same member finds everything as it was, and so does a visitor who logs in. The page in view, which
 * may have nothing to do with the login, learns of it by being shown.
 */
export async function followMember(id?: number) {
  if (id === member) return
  member = id
  if (!id) {
    lastOfFormer = livingPages.value.at(-1)?.key ?? 0
    return
  }
  const lastForeign = former && former !== id ? lastOfFormer : 0
  former = id
  await inTurn(async () => {
    if (!topPage.value) return
    const stack = navigation.stack.map((page) =>
      page.key > lastForeign ? page : createPage(page.route, page.query, page.options, page.component),
    )
    const idleTabs = navigation.idleTabs.filter(({ key }) => key > lastForeign)
    showAgain()
    await setPages(stack, idleTabs, 'none')
  })
}
