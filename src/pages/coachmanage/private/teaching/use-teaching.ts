import { reactive, ref } from 'vue'
import { saysNothing } from '@/api/answers'
import { coachApi } from '@/api/CoachApi'
import type { MapAddress, StoreAddress } from '@/api/records/coaching'
import { useBusy } from '@/hooks/asking/use-busy'
import { useLatest } from '@/hooks/asking/use-latest'
import { pickAddress } from '@/hooks/outside/pick-address'
import { dialog, toast } from '@/shell'
import { currentOrg } from '../../current-org'
import { lackOf, lackOfVenue, settingOf, teachingOf } from './teaching'

/** Where a coach teaches. All changes wait for "确定", but for switching a saved venue on or off. */
export function useTeaching() {
  const orgId = currentOrg()
  const [busy, once] = useBusy()
  const teaching = ref(teachingOf())
  const isEditing = ref(false)

  const saved = useLatest(async () => {
    const setting = (await coachApi.modesetting(orgId))?.setting
    teaching.value = teachingOf(setting)
    isEditing.value = !setting
    return setting
  })
  void saved.run()

  async function save() {
    const lack = lackOf(teaching.value)
    if (lack) return toast(lack)
    const answer = await coachApi.savesetting(settingOf(teaching.value), orgId)
    if (!saysNothing(answer)) void saved.run()
    toast('保存成功')
  }

  /** The map opens where the coach is based, also for a venue. */
  function choosePlace(record: MapAddress) {
    const { latitude, longitude } = teaching.value.address
    const centre =
      latitude && longitude ? { latitude: Number(latitude), longitude: Number(longitude) } : undefined
    return pickAddress(record, centre)
  }

  /** The sheet edits the venue at `index` itself; a new one joins the list once it is whole. */
  const sheet = reactive({ isOpen: false, index: -1, form: { status: 1 } as StoreAddress })

  function openVenue(index = -1) {
    Object.assign(sheet, { isOpen: true, index, form: teaching.value.venues[index] ?? { status: 1 } })
  }

  function keepVenue() {
    if (!sheet.isOpen) return
    const lack = lackOfVenue(sheet.form)
    if (lack) return toast(lack)
    if (sheet.index < 0) teaching.value.venues.push(sheet.form)
    sheet.isOpen = false
  }

  async function removeVenue(venue: StoreAddress) {
    if (!(await dialog({ content: '确定删除这个到店地址?' }))) return
    teaching.value.venues = teaching.value.venues.filter((other) => other !== venue)
  }

  /** The new status stays when its answer is lost: the next save sends it, whatever the server has heard. */
  async function switchVenue(venue: StoreAddress) {
    const [status, word] = venue.status === 1 ? ([-1, '禁用'] as const) : ([1, '启用'] as const)
    if (!(await dialog({ content: `确定${word}该场地?` }))) return
    venue.status = status
    if (!venue.key) return
    await coachApi.storeAddressStatus({ store_key: venue.key, status }, orgId)
    toast(`${word}成功`)
  }

  return {
    saved,
    teaching,
    isEditing,
    busy,
    sheet,
    choosePlace,
    openVenue,
    keepVenue,
    removeVenue: (venue: StoreAddress) => once(() => removeVenue(venue)),
    switchVenue: (venue: StoreAddress) => once(() => switchVenue(venue)),
    save: () => once(save),
  }
}
