import { createPinia, setActivePinia } from 'pinia'

// Ready before the app is made, since the session reaches the stores too.
setActivePinia(createPinia())

export { useAppStore } from './app'
export { useTimStore } from './tim'
export type { Discount, UserInfo } from './user-info'
