import type { Ref } from 'vue'

/**
 * The word that a page of a list is asked with. The first takes what stands in the field; later ones keep that,
 * whatever has been typed since.
 */
export function useSearchWord(text: Ref<string>) {
  let word: string | undefined
  return (page: number) => (page === 1 ? (word = text.value || undefined) : word)
}
