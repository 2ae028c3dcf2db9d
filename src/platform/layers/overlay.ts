import { mountInStage } from './layer'
import { service } from '../service'

export interface Note {
  title: string
  content: string
  /** Where the note begins, in px from the top of the screen. */
  top: number
}

export interface Overlay {
  /** A note above everything, the system's own questions too. It takes no touches. */
  show(note: Note): void
  hide(): void
}

let remove = () => {}

export const overlay = service<Overlay>({
  async show(note) {
    remove()
    let wanted = true
    remove = () => void (wanted = false)
    const { default: OverlayNote } = await import('./OverlayNote.vue')
    if (wanted) remove = mountInStage(OverlayNote, { ...note }).remove
  },
  hide() {
    remove()
    remove = () => {}
  },
})
