import { ref } from 'vue'
import { storage } from '@/shell'
import type { CourseKind } from '../course-kinds'

type HistoryDetail = Record<CourseKind, string[]>

// Spelt as phones have it stored.
const key = 'history_serach'

const stored = (): HistoryDetail => ({
  meditate: [],
  stalking: [],
  shortvideo: [],
  ...storage.get<Partial<HistoryDetail>>(key),
})

/** The words that were searched for in one kind, the newest first and each once. */
export function useSearchHistory(kind: CourseKind) {
  const words = ref(stored()[kind])

  function keep(next: string[]) {
    words.value = next
    storage.set(key, { ...stored(), [kind]: next })
  }
  const without = (word: string) => stored()[kind].filter((other) => other !== word)

  return {
    words,
    /** Another search page may have added some since. */
    read: () => (words.value = stored()[kind]),
    add: (word: string) => keep([word, ...without(word)]),
    remove: (word: string) => keep(without(word)),
    clear: () => keep([]),
  }
}
