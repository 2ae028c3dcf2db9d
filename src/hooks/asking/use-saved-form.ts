import { computed, reactive } from 'vue'

/**
 * A form that begins with what the server has saved. However late that comes, it fills only what nobody has touched:
 *
 *     const fields = useSavedForm(() => ({ name: earlier.value?.name ?? '' }))
 */
export function useSavedForm<Fields extends object>(saved: () => Fields): Fields {
  const typed: Partial<Fields> = reactive({})
  const fieldOf = (key: keyof Fields) =>
    computed({
      get: () => (key in typed ? typed[key] : saved()[key]),
      set: (value) => void (typed[key] = value),
    })
  const keys = Object.keys(saved()) as (keyof Fields)[]
  return reactive(Object.fromEntries(keys.map((key) => [key, fieldOf(key)]))) as Fields
}
