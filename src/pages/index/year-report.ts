import { memberApi } from '@/api/MemberApi'
import { homeRoute } from '@/config/tab-bar'
import { noteFailure } from '@/hooks/asking/failures'
import { pages, push, storage } from '@/shell'

const seen = 'isYearReport'

/** Offers the member's yearly report, once. A member who has gone on to another page isn't interrupted. */
export async function checkYearReport() {
  if (storage.get(seen)) return
  const year = await memberApi.getMemberYearData().catch(noteFailure)
  if (!year?.display || storage.get(seen) || pages().at(-1)?.route !== homeRoute) return
  storage.set(seen, true)
  await push('/pages/upgrade/newyear-popup')
}
