import { ref } from 'vue'
import { partnerPath } from '@/hooks/outside/partner-path'
import { onShareCard, onShow, storage, usePage } from '@/shell'

export const switches = { activities: 0, life: 1 }

/** Which half of the tab shows: the feeds, unless its address or the home tab asks for the activities. */
export function useSwitch() {
  const shown = ref(switches.life)

  function show(asked: unknown) {
    if (asked === undefined) return
    shown.value = String(asked) === '0' ? switches.activities : switches.life
  }

  function takeHandOver() {
    show(storage.get('thing_index'))
    storage.remove('thing_index')
  }

  show(usePage().query.index ?? storage.get('thing_index'))
  onShow(takeHandOver)

  onShareCard(() => ({
    title: 'Lumora瑜伽',
    path: partnerPath('pages/yoga_thing/index', { index: String(shown.value) }),
  }))

  return shown
}
