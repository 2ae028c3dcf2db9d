import type { Ref } from 'vue'
import { onBackPress } from '@/shell'

/** The phone's own back closes what lies on top of the page, not the page. */
export function closeOnBack(show: Ref<boolean | undefined>) {
  onBackPress(({ from }) => {
    if (!show.value || from !== 'system') return false
    show.value = false
    return true
  })
}
