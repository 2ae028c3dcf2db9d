import { inject, type InjectionKey, type Ref } from 'vue'
import { usePage } from '@/shell'

export const scrollAreaKey: InjectionKey<Readonly<Ref<HTMLElement | null>>> = Symbol('scroll area')

/** What a component scrolls with: the area that it stands in, else its page. */
export function useScroller(): () => HTMLElement | null {
  const area = inject(scrollAreaKey, null)
  const page = usePage()
  return () => (area ? area.value : page.scroll)
}
