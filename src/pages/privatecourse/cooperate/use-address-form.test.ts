import { expect, test, vi } from 'vitest'
import { privateCourseApi } from '@/api/PrivateCourseApi'
import { place } from '@/platform/place/place'
import { enterAs } from '@/ums/demo'
import { inPage } from '../../../../tests/in-page'
import { loseAnswers } from '../../../../tests/lost-answers'
import { useStudio } from '../../../../tests/studio'
import { useAddressForm } from './use-address-form'

test('an address moved to a place whose region is unknown is saved once, without the old region', async () => {
  useStudio()
  await enterAs('vip')
  const address = 'pages/privatecourse/cooperate/addAddress?type=update&id=501'
  const { loaded, form, chooseRegion, save } = await inPage(useAddressForm, address)
  await vi.waitUntil(() => loaded.answered)
  expect(form.value).toMatchObject({ full_address: '上海市静安区南京西路', area_id: 310106 })

  const picked = { name: '云栖(东门)', address: '杭州市西湖区云栖(东门)', longitude: 120.1, latitude: 30.2 }
  vi.spyOn(place, 'choose').mockResolvedValue(picked)
  // A promise that never settles keeps the region unknown for the whole test, which is also why
  // `chooseRegion` isn't awaited below.
  vi.spyOn(place, 'regeo').mockReturnValue(new Promise(() => {}))
  void chooseRegion()
  await vi.waitUntil(() => form.value.address === picked.name)

  const update = vi.spyOn(privateCourseApi, 'addressupdate')
  // Both saves start in the same tick, so the second meets the first still running and must send
  // nothing.
  void Promise.all([save(), save()])
  await update.mock.results[0]?.value
  expect(update).toHaveBeenCalledOnce()
  const saved = (await privateCourseApi.addresslist()).find(({ id }) => id === 501)
  // The place's name is cut from the end of its address, leaving 杭州市西湖区 as the region, and saving
  // joins the two with a space.
  expect(saved).toMatchObject({ full_address: '杭州市西湖区 云栖(东门)', longitude_latitude: '120.1,30.2' })
  expect(saved?.area_id).toBeUndefined()
})

test('a new address that has arrived unheard is corrected, and not added again', async () => {
  const studio = useStudio()
  await enterAs('vip')
  const { loaded, form, save } = await inPage(useAddressForm, 'pages/privatecourse/cooperate/addAddress')
  await vi.waitUntil(() => loaded.answered)
  Object.assign(form.value, { name: '苏念', mobile: '138', full_address: '上海市' })
  // The address changes between the rounds, so the entry from the first has to be recognised by
  // what was sent, not by what the form holds now.
  for (const address of ['1号', '11号']) {
    form.value.address = address
    const mend = loseAnswers(studio, /address.(add|update)/)
    await save().catch(() => {})
    mend()
  }
  form.value.address = '12号'
  await save()
  const saved = (await privateCourseApi.addresslist()).filter(({ mobile }) => mobile === '138')
  // Matching against an array also compares its length, so a second entry for this mobile would
  // fail here.
  expect(saved).toMatchObject([{ full_address: '上海市 12号' }])
})
