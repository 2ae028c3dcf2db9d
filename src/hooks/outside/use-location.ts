import { permissions } from '@/platform/permissions'
import { place, refused, type Position, type Regeocode } from '@/platform/place/place'
import type { ServiceError } from '@/platform/service'
import { dialog, phone, storage } from '@/shell'

interface Point {
  latitude: number | string
  longitude: number | string
}

/** Where the member is, in the words and area ids that the server knows. */
export function useLocation() {
  /** Rejects when there is no position. With `prompt`, a member who refused is shown the way to the settings. */
  async function selfLocation(prompt = false) {
    const { latitude, longitude } = await place.position({ system: 'gcj02' }).catch((error) => {
      if (error.code === refused) storage.set('refuse_permissions', ['location'])
      if (prompt) void offerSettings(error)
      throw error
    })
    const found = await place.regeo({ latitude, longitude })
    storage.remove('refuse_permissions')
    return {
      latitude: String(latitude),
      longitude: String(longitude),
      location_address: found.formatted_address,
      recommend_address: found.addressComponent.streetNumber?.street,
      city_address: found.addressComponent.district,
      ...areaIds(found),
    }
  }

  const parseAddressByLocation = async ({ latitude, longitude }: Point) =>
    areaIds(
      await place.regeo({ latitude: Number(latitude), longitude: Number(longitude), extensions: 'all' }),
    )

  return { selfLocation, parseAddressByLocation, GetDistance }
}

/** The position for a Chinese map. Without one, the member is shown the way to the settings. */
export async function getCurrentLocation(): Promise<Position | undefined> {
  try {
    const position = await place.position({ system: 'gcj02' })
    storage.remove('refuse_permissions')
    return position
  } catch (error) {
    void offerSettings(error as ServiceError)
  }
}

/** Shows a member who keeps their place to themselves the way to the settings. */
async function offerSettings({ code }: ServiceError) {
  // Only an iPhone tells a refusal reliably from any other failure.
  if (phone.os === 'ios' && code !== refused) return
  const agreed = await dialog({
    title: '定位服务未授权',
    content: '请进入系统设置，允许Lumora使用定位信息',
    confirm: '立即开启',
  })
  if (agreed) await permissions.openSettings()
}

/** Province, city and area, each in six digits. A town right under its province is its own city. */
function areaIds({ addressComponent: { adcode } }: Regeocode) {
  return {
    province_id: `${adcode.slice(0, 2)}0000`,
    city_id: adcode[2] === '9' ? adcode : `${adcode.slice(0, 4)}00`,
    area_id: adcode,
  }
}

/** Kilometres between two points, each "longitude,latitude". */
function GetDistance(from: string, to: string): number {
  const [lng1, lat1, lng2, lat2] = `${from},${to}`
    .split(',')
    .map((degrees) => (Number(degrees) * Math.PI) / 180)
  const half = (a: number, b: number) => Math.sin((a - b) / 2) ** 2
  const arc = half(lat1!, lat2!) + Math.cos(lat1!) * Math.cos(lat2!) * half(lng1!, lng2!)
  return Math.round(2 * 6378.137 * Math.asin(Math.sqrt(arc)) * 10_000) / 10_000
}
