import { computed, reactive } from 'vue'
import { answerBackFirst } from './navigation/navigation'

/** Toast, loading indicator, dialogs and the action sheet. They lie above all pages and outlive them. */
export const notices = reactive({
  toast: null as { text: string; icon?: 'success' | 'error' } | null,
  loading: null as { text: string; mask: boolean } | null,
  dialogs: [] as Dialog[],
  sheet: null as Sheet | null,
  /** How many screens of other apps stand above the pages. */
  screens: 0,
})

/** Something waits for an answer: until it has one, no page can be reached. */
export const isAsking = computed(() => notices.dialogs.length + notices.screens > 0 || notices.sheet !== null)

/**
 * In ms. A sheet stays a moment after it has faded, unseen, to catch the second of two quick taps: it would hit the
 * page's own button right below, which often pays.
 */
export const sheetTimes = { enter: 200, leave: 400 }

interface Dialog {
  key: number
  title: string
  content: string
  confirm: string
  cancel: string | false
  confirmColor?: string
  /** Says why something can't be done. */
  isReason?: boolean
  answer: (confirmed?: boolean) => void
}

interface Sheet {
  title: string
  items: string[]
  answer: (index: number | null) => void
}

let toastTimer: ReturnType<typeof setTimeout>

/** Long enough to read it. */
const readingTime = (text: string) => Math.max(1500, text.length * 120)

/** One slot: the later replaces the earlier. Never blocks touches. */
export function toast(
  text: string,
  { ms = readingTime(text), icon }: { ms?: number; icon?: 'success' | 'error' } = {},
) {
  // The dialog in view tells why it failed. The caller's own toast, which only says that it did, is left out.
  if (notices.dialogs.some(({ isReason }) => isReason)) return
  clearTimeout(toastTimer)
  notices.toast = { text, icon }
  toastTimer = setTimeout(() => (notices.toast = null), ms)
}

export function showLoading(text = '', { mask = false } = {}) {
  notices.loading = { text, mask }
}

export function hideLoading() {
  notices.loading = null
}

/** Shows the loading indicator while `run` is under way. With `mask`, nothing can be tapped meanwhile. */
export async function withLoading<T>(text: string, run: () => Promise<T>, { mask = true } = {}): Promise<T> {
  showLoading(text, { mask })
  try {
    return await run()
  } finally {
    hideLoading()
  }
}

let lastKey = 0

/**
 * True when confirmed, false by its other button. Dialogs queue; a tap beside one does nothing, and the phone's back
 * closes it without an answer.
 */
export function dialog(options: {
  title?: string
  content?: string
  confirm?: string
  cancel?: string | false
  confirmColor?: string
  isReason?: boolean
}): Promise<boolean | undefined> {
  return new Promise((answer) => {
    const key = ++lastKey
    const forgetBack = answerBackFirst(() => {
      const shown = notices.dialogs[0]
      shown?.answer()
      return shown !== undefined
    })
    notices.dialogs.push({
      title: '',
      content: '',
      confirm: '确定',
      cancel: '取消',
      ...options,
      key,
      answer(confirmed) {
        forgetBack()
        notices.dialogs = notices.dialogs.filter((other) => other.key !== key)
        answer(confirmed)
      },
    })
  })
}

/** Tells the member why something can't be done, and silences the toasts that would only say that it failed. */
export const explain = (content: string) =>
  dialog({ content, confirm: '我知道了', cancel: false, isReason: true })

/** The index of the chosen item, or null. */
export function actionSheet({
  title = '',
  items,
}: {
  title?: string
  items: string[]
}): Promise<number | null> {
  notices.sheet?.answer(null)
  return new Promise((answer) => {
    const forgetBack = answerBackFirst(() => {
      notices.sheet?.answer(null)
      return true
    })
    notices.sheet = {
      title,
      items,
      answer(index) {
        forgetBack()
        notices.sheet = null
        answer(index)
      },
    }
  })
}
