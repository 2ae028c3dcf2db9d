import { createApp, type Component } from 'vue'
import { stage } from '@/shell'
import { answerBackFirst } from '@/shell/navigation'
import { notices } from '@/shell/notices'

/** Draws a component inside the phone, above its pages. */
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
        forgetBack()
        notices.screens--
        resolve(answer)
      },
      onGone: () => layer.remove(),
    })
    const forgetBack = answerBackFirst(() => {
      ;(layer.instance as unknown as { answer(value: null): void }).answer(null)
      return true
    })
    notices.screens++
  })
}
