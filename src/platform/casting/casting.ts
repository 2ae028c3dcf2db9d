import { service } from '../service'
import type { Casting } from './dlna'
import { simulatedTv } from './simulated-tv'

/** A browser can't speak DLNA: a simulated TV stands in. */
export const casting = service<Casting>(simulatedTv())
