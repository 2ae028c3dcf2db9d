import type { Component } from 'vue'
import { PageNotBuilt } from '@/shell/page-loading'

/** Page files begin with a small letter; the components beside them with a capital. */
const files = import.meta.glob<{ default: Component }>('../pages/**/[a-z]*.vue')

export function loadPage(route: string) {
  const load = files[`../${route}.vue`]
  if (!load) throw new PageNotBuilt(`This page is not built yet: /${route}`)
  return load()
}
