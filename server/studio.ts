import { account } from './account.ts'
import { createCore, type Area, type StudioOptions } from './core.ts'
import { demo } from './demo.ts'
import { files } from './files.ts'
import { members } from './members.ts'
import { payments } from './payments.ts'
import { place } from './place.ts'
import { ums } from './ums.ts'

/** What the server serves: one file per area. A new area only has to be named here. */
const areas: Area[] = [ums, account, members, payments, files, place, demo]

/** The studio's server in memory: its `app` is a plain function from request to response. */
export function createStudio(options?: StudioOptions) {
  const studio = createCore(options)
  areas.forEach((area) => studio.use(area))
  return studio
}
