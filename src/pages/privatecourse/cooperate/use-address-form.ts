/*
 * Loads, edits and saves one address of the member. The form holds region and detail apart:
 * loading splits the saved text and saving joins it again. Picking a place writes into the same
 * form object, and `save` chooses between adding and updating by whether an id is known, either
 * from the page's query or from `findUnheard`.
 */
import { ref } from 'vue'
import { listOf } from '@/api/answers'
import { privateCourseApi } from '@/api/PrivateCourseApi'
import type { MemberAddress } from '@/api/records/private-classes'
import { useBusy } from '@/hooks/asking/use-busy'
import { useLatest } from '@/hooks/asking/use-latest'
import { pickAddress } from '@/hooks/outside/pick-address'
import { getCurrentLocation } from '@/hooks/outside/use-location'
import { backOrHome, toast, usePage } from '@/shell'
import { joinAddress, splitAddress } from '@/utils/address'
import { sameId } from '@/utils/ids'

/**
 * Gives the message for the first gap in the order of the checks, or undefined when the address is
 * complete.
 */
function missingIn({ name, mobile, full_address, address }: MemberAddress) {
  if (!name) return '请输入姓名'
  if (!mobile) return '请输入手机号'
  if (!full_address) return '请选择所在地区'
  if (!address) return '请输入详细地址'
}

/** A new address of the member, or one that is changed. In the form, `full_address` is the region alone. */
export function useAddressForm() {
  const page = usePage()
  const { type, id } = page.query
  const isEditing = Boolean(type)

  const form = ref<MemberAddress>({ name: '', mobile: '' })
  const loaded = useLatest(async () => {
    // Without an id no request is made, yet the run still ends with the empty form, so `loaded` is
    // answered for a new address too.
    const saved = id && listOf(await privateCourseApi.addresslist()).find((one) => sameId(one.id, id))
    if (saved) form.value = splitAddress(saved)
    return form.value
  })
  void loaded.run()

  const [isLocating, locateOnce] = useBusy()
  async function chooseRegion() {
    const { latitude, longitude } = form.value
    const centre =
      latitude && longitude
        ? { latitude: Number(latitude), longitude: Number(longitude) }
        : await locateOnce(getCurrentLocation)
    // Locating can take a while and the member may have left meanwhile, so the picker opens only
    // if the page is still there.
    if (centre && page.alive) await pickAddress(form.value, centre)
  }

  const [isSaving, saveOnce] = useBusy()
  let sent: MemberAddress | undefined

  /** An address can't be deleted: a new one that has arrived unheard is corrected, and not added again. */
  async function findUnheard() {
    // Compared with `sent`, not the form: `sent` has the joined text, as the list does, and stays
    // as it was when the member edits the form after a failed save.
    const isSent = ({ name, mobile, full_address }: MemberAddress) =>
      name === sent?.name && mobile === sent.mobile && full_address === sent.full_address
    // With an id already known, `??=` skips the request altogether. Once one is found, the next
    // `save` updates that entry.
    form.value.id ??= listOf(await privateCourseApi.addresslist()).find(isSent)?.id
    return true
  }

  async function save() {
    const missing = missingIn(form.value)
    if (missing) return toast(missing)
    await saveOnce(async () => {
      const send = isEditing || form.value.id ? privateCourseApi.addressupdate : privateCourseApi.addressadd
      // Set before the request goes out, so it is there to search by even if the answer never
      // comes.
      sent = joinAddress(form.value)
      await send(sent)
      toast('添加成功')
      await page.wait(500)
      await backOrHome()
    }, findUnheard)
  }

  return { isEditing, loaded, form, isLocating, chooseRegion, isSaving, save }
}
