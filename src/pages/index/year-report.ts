import { memberApi } from '@/api/MemberApi'
import { push, storage } from '@/shell'

const seen = 'isYearReport'

/** Offers the member's yearly report, once. */
export async function checkYearReport() {
  if (storage.get(seen)) return
  const { display } = await memberApi.getMemberYearData()
  if (!display || storage.get(seen)) return
  storage.set(seen, true)
  await push('/pages/upgrade/newyear-popup')
}
