import { expect, onTestFinished, test } from 'vitest'
import { createApp, nextTick } from 'vue'
import TUIChatInput from './TUIChatInput.vue'

test('a text goes out as it was typed, whatever went before it', async () => {
  const sent: string[] = []
  const server = { sendTextMessage: async (text: string) => void sent.push(text) }
  const el = document.createElement('div')
  const app = createApp(TUIChatInput, { server })
  app.mount(el)
  onTestFinished(() => app.unmount())

  const field = el.querySelector('input')!
  for (const typed of ['吸气', '呼气 ']) {
    field.value += typed
    field.dispatchEvent(new Event('input'))
    el.querySelector('form')!.dispatchEvent(new Event('submit'))
    await nextTick()
  }
  expect(sent).toEqual(['吸气', '呼气 '])
})
