import { ref } from 'vue'
import { onShareCard, onShow, storage, usePage } from '@/shell'
import { useAppStore } from '@/store'

export const switches = { activities: 0, life: 1 }

/** Which half of the tab shows: the feeds, unless its address or the home tab asks for the activities. */
export function useSwitch() {
  const store = useAppStore()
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

  onShareCard(() => {
    const { partner_id } = store.userInfo
    const path = `/pages/yoga_thing/index?index=${shown.value}`
    return { title: 'Lumora瑜伽', path: partner_id ? `${path}&partner_id=${partner_id}` : path }
  })

  return shown
}
