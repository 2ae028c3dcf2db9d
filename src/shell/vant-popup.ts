import { Popup } from 'vant/es/popup'
import { inject } from 'vue'
import { pageKey } from './page'

/** A page's popups stand in the page's own layer, and leave the browser's history alone. */
const props = (Popup as unknown as { props: Record<string, unknown> }).props
props.teleport = { type: [String, Object], default: () => inject(pageKey, null)?.layer ?? undefined }
props.closeOnPopstate = { type: Boolean, default: false }
