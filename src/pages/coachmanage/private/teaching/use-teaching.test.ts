/*
 * Runs `useTeaching` in a page against the test workbench and compares what the coach sees with
 * what `modesetting` gives afterwards. The tests cover repeated saving, the venue sheet, switching
 * a venue and picking a place on the map.
 */
import { expect, test, vi } from 'vitest'
import { coachApi } from '@/api/CoachApi'
import { place } from '@/platform/place/place'
import { notices } from '@/shell/notices'
import { inPage } from '../../../../../tests/in-page'
import { agreeTo, atWork } from '../../../../../tests/workbench'
import { teachingOf } from './teaching'
import { useTeaching } from './use-teaching'

async function openSetting() {
  const line = await atWork()
  const setting = await inPage(useTeaching)
  // Loading replaces `teaching.value` as a whole, so anything typed before the answer would be
  // lost.
  await vi.waitUntil(() => setting.saved.answered)
  return { line, ...setting }
}

test('saving what was loaded changes nothing, however often', async () => {
  const { save, teaching } = await openSetting()
  const before = await coachApi.modesetting(1)
  await save()
  // The second save would show a region or address that grows by being joined again and again.
  await save()
  expect(await coachApi.modesetting(1)).toEqual(before)
  expect(teaching.value.address.full_address).toBe('上海市静安区南京西路')
})

test('what is typed in the sheet stays when it is closed; a new venue joins the list only when it is whole', async () => {
  const { teaching, sheet, openVenue, keepVenue } = await openSetting()
  openVenue(0)
  sheet.form.name = '三楼'
  // The sheet is closed without `keepVenue`. The name stays because the form is the venue of the
  // list itself, not a copy.
  sheet.isOpen = false
  expect(teaching.value.venues[0]).toMatchObject({ key: 'jingan', name: '三楼' })

  const count = teaching.value.venues.length
  openVenue()
  Object.assign(sheet.form, { full_address: '上海市', address: '1号' })
  keepVenue()
  // The name is still missing, so `keepVenue` gives its complaint and the list keeps its length.
  expect([notices.toast?.text, teaching.value.venues.length]).toEqual(['请输入场地名称', count])
  sheet.form.name = '四楼'
  keepVenue()
  // The status was never typed: a new form starts with 1.
  expect(teaching.value.venues[count]).toMatchObject({ name: '四楼', status: 1 })
})

test('a switch that fails goes out with the next save; one that succeeds keeps what isn’t saved yet', async () => {
  const { line, teaching, switchVenue, save } = await openSetting()
  const venue = teaching.value.venues[0]!
  teaching.value.address.address = '新门牌'
  const savedStatus = async () => teachingOf((await coachApi.modesetting(1)).setting).venues[0]?.status
  line.refuse('store-address-status')
  // `switchVenue` sets the status before it asks the server, so the refused call leaves -1 in the
  // list for the next save to send.
  await expect(agreeTo(switchVenue(venue))).rejects.toThrow()
  line.trouble = () => {}
  await save()
  expect(await savedStatus()).toBe(-1)

  teaching.value.address.address = '新门牌'
  await agreeTo(switchVenue(teaching.value.venues[0]!))
  // A successful switch doesn't load the setting again, which would replace the address in the
  // form.
  expect([await savedStatus(), teaching.value.address.address]).toEqual([1, '新门牌'])
})

test('a new point loses the old region at once, and gains its own when the map answers', async () => {
  const { line, teaching, choosePlace } = await openSetting()
  const { address } = teaching.value
  const name = '桂语里（东门）'
  vi.spyOn(place, 'choose').mockResolvedValueOnce({
    name,
    address: `杭州市文三路${name}`,
    longitude: 120.15,
    latitude: 30.27,
  })
  // The lookup of the region is held back, so that the state between the choice and its answer can
  // be seen.
  const letGo = line.holdBack(({ path }) => path.endsWith('regeo'))
  const picking = choosePlace(address)
  await vi.waitUntil(() => address.address === name)
  // The region is the map's address without the name at its end, and the point is written with its
  // longitude first. The old `area_id` must be gone already.
  expect(address).toMatchObject({
    full_address: '杭州市文三路',
    longitude_latitude: '120.15,30.27',
    area_id: undefined,
  })

  letGo()
  await picking
  expect(address).toMatchObject({ province_id: 330000, city_id: 330100, area_id: 330106 })
})
