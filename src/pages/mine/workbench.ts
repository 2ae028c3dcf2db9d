import { listOf } from '@/api/answers'
import { coachApi } from '@/api/CoachApi'
import type { CoachOrg } from '@/api/records/workbench'
import { push, storage, withLoading } from '@/shell'
import { sameId } from '@/utils/ids'

/** The organisation that a coach works for, or chose last and still belongs to. */
export const ownOrg = (orgs: CoachOrg[], last?: string | number) =>
  orgs.length === 1 ? orgs[0] : orgs.find(({ id }) => sameId(id, last))

export async function openWorkbench() {
  const orgs = listOf(await withLoading('', coachApi.getOrg))
  const org = ownOrg(orgs, storage.get<string>('coach_org_id'))
  await (org
    ? push('/pages/coachmanage/index/index', { org_id: org.id })
    : push('/pages/coachmanage/login/index'))
}
