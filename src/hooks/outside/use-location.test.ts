/*
 * Checks how a position becomes an address with area ids, what a refused position leaves behind,
 * and the distance formula. The phone's position is replaced by a spy, while naming the place runs
 * against the test studio. Traces of a refusal are read from storage and from the open dialogs.
 */
import { expect, test, vi } from 'vitest'
import { place } from '@/platform/place/place'
import { ServiceError } from '@/platform/service'
import { storage } from '@/shell'
import { notices } from '@/shell/notices'
import { useStudio } from '../../../tests/studio'
import { useLocation } from './use-location'

const standAt = (longitude: number, latitude: number) =>
  vi.spyOn(place, 'position').mockResolvedValue({ longitude, latitude })

test('a position has an address and the ids of its areas', async () => {
  useStudio()
  standAt(120.1551, 30.2741)
  // An old refusal is planted here, to show that a successful lookup clears it.
  storage.set('refuse_permissions', ['location'])
  expect(await useLocation().selfLocation()).toEqual({
    longitude: '120.1551',
    latitude: '30.2741',
    location_address: '浙江省杭州市西湖区文三路',
    recommend_address: '文三路',
    city_address: '西湖区',
    province_id: '330000',
    city_id: '330100',
    area_id: '330106',
  })
  expect(storage.get('refuse_permissions')).toBeUndefined()
})

test('a town right under its province is its own city', async () => {
  useStudio()
  // The third digit of 429004 is 9, so the city takes the whole code instead of 429000.
  expect(await useLocation().parseAddressByLocation({ longitude: '113.4545', latitude: '30.3625' })).toEqual({
    province_id: '420000',
    city_id: '429004',
    area_id: '429004',
  })
})

test('a refusal is remembered, and leads to the settings only where the page asks for it', async () => {
  useStudio()
  vi.spyOn(place, 'position').mockRejectedValue(new ServiceError(22, '未授权定位'))
  const { selfLocation } = useLocation()
  await expect(selfLocation()).rejects.toThrow()
  expect(notices.dialogs).toHaveLength(0)
  await expect(selfLocation(true)).rejects.toThrow()
  expect(notices.dialogs.map((dialog) => dialog.title)).toEqual(['定位服务未授权'])
  expect(storage.get('refuse_permissions')).toEqual(['location'])
})

test('distances as the crow flies', () => {
  const { GetDistance } = useLocation()
  expect(GetDistance('121.4737,31.2304', '121.4737,31.2304')).toBe(0)
  // One degree of latitude on a radius of 6378.137 km: 6378.137 × π / 180 ≈ 111.3195.
  expect(GetDistance('0,0', '0,1')).toBe(111.3195)
})
