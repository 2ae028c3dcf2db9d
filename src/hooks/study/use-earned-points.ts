import { ref } from 'vue'
import { usePage } from '@/shell'

const shownFor = 10_000

/**
 * The points that the server's answer to a progress report has granted, for as long as their badge shows: ten seconds
 * from the first of several, or `fromLatest`.
 */
export function useEarnedPoints({ fromLatest = false } = {}) {
  const page = usePage()
  /** 0 while there is nothing to show. */
  const points = ref(0)
  let cancelHiding = () => {}

  function show(score?: number | null) {
    if (!score) return
    points.value = score
    if (fromLatest) cancelHiding()
    cancelHiding = page.after(shownFor, () => (points.value = 0))
  }
  return { points, show }
}
