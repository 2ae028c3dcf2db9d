import { onErrorCaptured, ref, shallowRef, type Component } from 'vue'

/** What stands in the place of a page that broke. It is handed in at start-up, and may emit `retry`. */
export const brokenPageNote = shallowRef<Component>()

/** How Vue names a set-up and a drawing: in words while developing, by number in a build. */
const whileDrawing = /^(setup|render) function$|#runtime-[01]$/

/** True once something inside has thrown while it was drawn. The error still goes on to the log. */
export function useBreakage() {
  const isBroken = ref(false)
  onErrorCaptured((_error, _source, during) => {
    if (whileDrawing.test(during)) isBroken.value = true
  })
  return isBroken
}
