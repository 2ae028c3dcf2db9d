import { showLayer } from '../layers/layer'
import { service } from '../service'

/** The text of a code that the member scans; null when they leave without. */
export const scanner = service({
  scan: async (): Promise<string | null> =>
    (await showLayer<string | null>(() => import('./ScanScreen.vue'), {}, { isBlack: true })) || null,
})
