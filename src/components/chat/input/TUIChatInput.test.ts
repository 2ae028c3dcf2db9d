import { expect, test, vi } from 'vitest'
import { createApp, nextTick } from 'vue'
import { notices } from '@/shell/notices'
import TUIChatInput from './TUIChatInput.vue'

function mount(given: Record<string, unknown>) {
  const el = document.createElement('div')
  const app = createApp(TUIChatInput, given)
  app.mount(el)
  return {
    field: el.querySelector('input')!,
    submit: () => el.querySelector('form')!.dispatchEvent(new Event('submit')),
    close: () => app.unmount(),
  }
}

test('a text goes out as it was typed, whatever went before it', async () => {
  const sent: string[] = []
  const server = { sendTextMessage: async (text: string) => void sent.push(text) }
  const { field, submit, close } = mount({ server })
  for (const typed of ['吸气', '呼气 ']) {
    field.value += typed
    field.dispatchEvent(new Event('input'))
    submit()
    await nextTick()
  }
  expect(sent).toEqual(['吸气', '呼气 '])
  close()
})

test('a text that chat can’t take without a login stays in the field', async () => {
  const sendTextMessage = () => {
    throw new Error('聊天服务未登录')
  }
  const { field, submit, close } = mount({ server: { sendTextMessage }, text: '老师好' })
  submit()
  await nextTick()
  expect([field.value, notices.toast?.text]).toEqual(['老师好', '聊天服务未登录'])
  close()
})

test('the room hears of a text that arrives after its sheet has closed', async () => {
  let arrive = () => {}
  const server = { sendTextMessage: () => new Promise<void>((done) => (arrive = done)) }
  const onSendMessage = vi.fn()
  const { submit, close } = mount({ server, text: '老师好', onSendMessage })
  submit()
  close()
  arrive()
  await vi.waitUntil(() => onSendMessage.mock.calls.length)
})
