import { createApp, type Component } from 'vue'
import { stage } from '@/shell'
import { answerBackFirst } from '@/shell/navigation'

/** Draws a component inside the phone, above its pages. Answers the way to take it off. */
export function mountInStage(component: Component, given: Record<string, unknown>) {
  const box = document.createElement('div')
  const app = createApp(component, given)
  stage.view.el!.append(box)
  const instance = app.mount(box)
  return {
    instance,
    remove() {
      app.unmount()
      box.remove()
    },
  }
}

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
    const layer = mountInStage(Layer, {
      component,
      given,
      onAnswer(answer: Answer | null) {
        open.splice(open.indexOf(close), 1)
        resolve(answer)
      },
      onGone: () => layer.remove(),
    })
    const close = () => (layer.instance as unknown as { answer(value: null): void }).answer(null)
    open.push(close)
  })
}
