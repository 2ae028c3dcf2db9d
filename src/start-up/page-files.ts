import type { Component } from 'vue'

/** Page files begin with a small letter; the components beside them with a capital. */
const files = import.meta.glob<{ default: Component }>('../pages/**/[a-z]*.vue')

export const loadPage = (route: string) => files[`../${route}.vue`]!()
