import type { Id } from '@/api/types'
import { appConfig } from '@/config/app'
import { wechat } from '@/platform/wechat'
import { formatAddress, toast } from '@/shell'
import { createLogger } from '@/utils/log'

const log = createLogger('Wechat')

/** Mini programs are published with the app; every other build opens their trial version. */
export const miniProgramType = appConfig.env === 'prod' ? 0 : 2

/** The studio's own mini program, `vexo`, or its mall. Without WeChat nothing happens. */
export async function openMiniProgram(path = '', kind: 'vexo' | 'mall' = 'vexo') {
  try {
    if (!(await wechat.available())) return
    const id = kind === 'vexo' ? appConfig.miniProgramOriginalId : appConfig.mallOriginalId
    if (!id) return toast('小程序暂未开通')
    await wechat.launchMiniProgram({
      id,
      path: path || '/pages/index/index',
      type: miniProgramType,
    })
  } catch (error) {
    log.error('The mini program did not open:', error)
  }
}

export function openMallProduct(id: Id, supplier: Id) {
  const query = { id: String(id), supplier_id: String(supplier) }
  return openMiniProgram(formatAddress({ route: 'pages/mall/goods/detail/index', query }), 'mall')
}
