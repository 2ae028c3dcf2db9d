import { storage, switchTab } from '@/shell'

/** The activities stand on the community tab, which reads here what to show. */
export function openActivities() {
  storage.set('thing_index', '0')
  return switchTab('/pages/yoga_thing/index', { index: 0 })
}
