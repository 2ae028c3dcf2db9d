import { createApp, type Component } from 'vue'
import { stage } from '@/shell'
import { answerBackFirst } from '@/shell/navigation'

/** Closes the open layers, the latest last. */
const open: (() => void)[] = []

answerBackFirst(() => {
  const close = open.at(-1)
  close?.()
  return close !== undefined
})

/**
 * Shows a component above all pages, where another app or a screen of the phone would stand, until it emits
 * `answer`. It turns with the stage. Null: closed by the phone's back. An element of class `panel` slides in.
 */
export async function showLayer<Answer>(
  load: () => Promise<{ default: Component }>,
  given: Record<string, unknown> = {},
): Promise<Answer | null> {
  const [{ default: component }, { default: Layer }] = await Promise.all([load(), import('./Layer.vue')])
  return new Promise((resolve) => {
    const box = document.createElement('div')
    const app = createApp(Layer, {
      component,
      given,
      onAnswer(answer: Answer | null) {
        open.splice(open.indexOf(cancel), 1)
        resolve(answer)
      },
      onGone() {
        app.unmount()
        box.remove()
      },
    })
    stage.view.el!.append(box)
    const layer = app.mount(box) as unknown as { answer(value: Answer | null): void }
    const cancel = () => layer.answer(null)
    open.push(cancel)
  })
}
