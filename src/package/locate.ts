import { registerPlugin } from '@capacitor/core'
import { refused, type Position } from '@/platform/place/place'
import { ServiceError } from '@/platform/service'

/** The native half of `@capacitor/geolocation`. Its script would serve other kinds of apps, too. */
const Geolocation = registerPlugin<{
  getCurrentPosition(options: PositionOptions): Promise<{ coords: Position }>
}>('Geolocation')

/** Denied, switched off for the whole phone, or restricted. */
const refusals = ['OS-PLUG-GLOC-0003', 'OS-PLUG-GLOC-0007', 'OS-PLUG-GLOC-0008']

/** After the system, an iPhone's web view would ask the member once more, in the name of "localhost". */
export async function locate(timeout: number) {
  try {
    return (await Geolocation.getCurrentPosition({ timeout, enableHighAccuracy: true })).coords
  } catch (error) {
    const isRefused = refusals.includes((error as { code: string }).code)
    throw isRefused ? new ServiceError(refused, '未授权定位') : new ServiceError('no-position', '定位失败')
  }
}
