import { createApp, type Component } from 'vue'
import { stage } from '@/shell'
import { answerBackFirst } from '@/shell/navigation/navigation'
import { notices } from '@/shell/notices'
import { topPage } from '@/shell/navigation/stack'
import { codeOf } from '@/shell/navigation/page-loading'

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

/** The pages take no touches while the code of a screen comes: the second of two taps would open it twice. */
function arrival<T>(code: Promise<T>): Promise<T> {
  const shield = Object.assign(document.createElement('div'), { className: 'absolute inset-0 z-3900' })
  stage.view.el!.append(shield)
  return codeOf(code).finally(() => shield.remove())
}

/** Turns the status bar's text light, and answers the way back. */
function lightenStatusBar() {
  const page = topPage.value
  if (!page) return
  const before = page.statusStyle
  page.statusStyle = 'light'
  return () => (page.statusStyle = before)
}

/**
 * Shows a component above all pages, where another app or a screen of the phone would stand, until it emits
 * `answer`. It turns with the stage. Null: closed by the phone's back. An element of class `panel` slides in.
 * `isBlack`: it is black up to the status bar.
 */
export async function showLayer<Answer>(
  load: () => Promise<{ default: Component }>,
  given: Record<string, unknown> = {},
  { isBlack = false } = {},
): Promise<Answer | null> {
  const code = Promise.all([load(), import('./Layer.vue')])
  const [{ default: component }, { default: Layer }] = await arrival(code)
  const restoreStatusBar = isBlack ? lightenStatusBar() : undefined
  return new Promise((resolve) => {
    const layer = mountInStage(Layer, {
      component,
      given,
      onAnswer(answer: Answer | null) {
        forgetBack()
        restoreStatusBar?.()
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
