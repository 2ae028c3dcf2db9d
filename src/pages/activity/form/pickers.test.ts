/*
 * Mounts the school picker in a small app of its own and looks at the request it sends and the
 * text it draws. The picker stands inside a provided page, and `useLine` comes before each mount
 * because the picker asks without being tapped.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { createApp, defineComponent, h, provide } from 'vue'
import { createPage, pageKey } from '@/shell/page/page'
import { useLine } from '../../../../tests/line'
import YSchoolPicker from './YSchoolPicker.vue'

function mountPicker(props: Record<string, unknown>) {
  const app = createApp(
    defineComponent(() => {
      provide(pageKey, createPage('pages/activity/segment/index', {}, {}, {}))
      return () => h(YSchoolPicker, props)
    }),
  )
  const el = document.createElement('div')
  app.mount(el)
  // Each test takes its app down again, so no picker lives on into the next.
  onTestFinished(() => app.unmount())
  return el
}

// In the last row the schools take the place of the regions in the query.
test.each([
  [{}, 'page=1'],
  [{ regions: [3, 4] }, 'page=1&regions=3,4'],
  [{ regions: [3, 4], schools: [1, 2] }, 'page=1&schools=1,2'],
])('a school picker with %j asks at once for %j', async (props, query) => {
  const line = useLine()
  mountPicker(props)
  await vi.waitUntil(() => line.calls.length)
  expect(decodeURIComponent(line.calls[0]!.query)).toBe(query)
})

test('the box shows the default before the placeholder, and a disabled one takes no tap', () => {
  useLine()
  const onClick = vi.fn()
  const looks = { placeholder: '请选择', defaultValue: '本校', errorMessage: '必填', onClick }
  const el = mountPicker({ ...looks, disabled: true })
  el.querySelector('button')!.click()
  // The exact text also proves that "请选择" is not drawn beside the default.
  expect(el.textContent).toBe('本校必填')
  expect(onClick).not.toHaveBeenCalled()
})
