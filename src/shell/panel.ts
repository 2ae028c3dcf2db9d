import { shallowReactive, type Component } from 'vue'

/** What other layers add to the panel beside the stage: each a small component of its own. */
export const panelParts = shallowReactive<Component[]>([])

export function addToPanel(part: Component) {
  panelParts.push(part)
}
