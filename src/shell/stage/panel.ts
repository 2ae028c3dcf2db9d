import { shallowReactive, type Component } from 'vue'

/** What other layers add to the panel beside the stage, above or below the phone's own settings. */
export const panelParts = { above: shallowReactive<Component[]>([]), below: shallowReactive<Component[]>([]) }

export function addToPanel(part: Component, place: keyof typeof panelParts = 'below') {
  panelParts[place].push(part)
}
