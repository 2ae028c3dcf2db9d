import { coachApi } from '@/api/CoachApi'
import { push, storage } from '@/shell'
import { sameId } from '@/utils/ids'

/** Straight to the organisation that the coach works for, or chose last; else the coach chooses. */
export async function openWorkbench() {
  const orgs = await coachApi.getOrg()
  const last = storage.get<string>('coach_org_id')
  const org = orgs.length === 1 ? orgs[0] : orgs.find(({ id }) => sameId(id, last))
  await (org
    ? push('/pages/coachmanage/index/index', { org_id: org.id })
    : push('/pages/coachmanage/login/index'))
}
