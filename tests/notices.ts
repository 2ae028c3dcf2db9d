import { notices } from '@/shell/notices'

/** They outlive their page, but not their test. */
export function clearNotices() {
  Object.assign(notices, { toast: null, loading: null, dialogs: [], sheet: null })
}
