import { onTestFinished } from 'vitest'
import { createApp, defineComponent, h, provide, type PropType } from 'vue'
import { routes } from '@/config/routes'
import { startLife } from '@/shell/life'
import { startNavigation } from '@/shell/navigation/navigation'
import { livingPages } from '@/shell/navigation/stack'
import { endPage, pageKey, type Page } from '@/shell/page/page'
import { clearNotices } from './notices'

/** A page as the shell draws it, without its looks. */
const Frame = defineComponent({
  props: { page: { type: Object as PropType<Page>, required: true } },
  setup({ page }) {
    provide(pageKey, page)
    return () => h(page.component)
  },
})

let life: Promise<void> | undefined

/**
 * Runs a composable in the set-up of a page and answers what it returns:
 *
 *     const list = await inPage(() => usePagedList(ask))
 *
 * All other pages open as blank ones, so `push`, `back` and `relaunch` work as in the app, the page is told of
 * its hides and shows, and `pages()` says where the member stands.
 */
export async function inPage<T>(setup: () => T, address = 'pages/index/index'): Promise<T> {
  let result!: T
  const page = defineComponent(() => {
    result = setup()
    return () => null
  })
  const blank = { render: () => null }
  const files = Object.keys(routes).map((route) => {
    const component = address.split('?')[0] === route ? page : blank
    return [route, async () => ({ default: component })] as const
  })
  // The pages of an earlier test aren't set up again.
  const over = new Set(livingPages.value)
  const own = () => livingPages.value.filter((open) => !over.has(open))
  const app = createApp(() => own().map((open) => h(Frame, { key: open.key, page: open })))
  app.mount(document.createElement('div'))
  onTestFinished(() => {
    livingPages.value.forEach(endPage)
    app.unmount()
    clearNotices()
  })
  await (life ??= startLife())
  await startNavigation(Object.fromEntries(files), address)
  return result
}
