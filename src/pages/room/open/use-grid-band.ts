import { useTimeoutFn } from '@vueuse/core'
import { computed, onScopeDispose, ref, shallowReactive, watch } from 'vue'

const itemsPerRow = 3
/** So many px beyond what is seen a tile still counts as near. */
const preloadOffset = 100
const scrollRests = 100
const releaseAfter = 1000

interface Grid {
  /** In the order of their tiles. */
  userIds: string[]
  /** In px. */
  itemHeight: number
  height: number
}

/** Whose tiles are in sight or near it, while the grid is scrolled to `top`. */
export function bandOf({ userIds, itemHeight, height }: Grid, top: number) {
  return userIds.filter((_, index) => {
    const elementTop = Math.floor(index / itemsPerRow) * itemHeight
    return elementTop + itemHeight >= top - preloadOffset && elementTop <= top + height + preloadOffset
  })
}

/** Whose pictures a grid needs. A tile keeps its picture for a second after it has left, in case it comes back. */
export function useGridBand(grid: () => Grid) {
  const top = ref(0)
  const needed = shallowReactive(new Set<string>())
  const releases = new Map<string, ReturnType<typeof setTimeout>>()
  const settle = useTimeoutFn((at: number) => (top.value = at), scrollRests, { immediate: false })

  function follow(band: string[], before: string[] = []) {
    for (const userId of band) {
      clearTimeout(releases.get(userId))
      needed.add(userId)
    }
    for (const userId of before.filter((id) => !band.includes(id))) {
      releases.set(
        userId,
        setTimeout(() => needed.delete(userId), releaseAfter),
      )
    }
  }

  watch(() => bandOf(grid(), top.value), follow, { immediate: true })
  onScopeDispose(() => releases.forEach(clearTimeout))

  return { neededIds: computed(() => [...needed]), onScroll: settle.start }
}
