import { appConfig } from '@/config/app'
import { wechat } from '@/platform/wechat'
import { createLogger } from '@/utils/log'

const log = createLogger('Wechat')

/** Mini programs are published with the app; every other build opens their trial version. */
export const miniProgramType = appConfig.env === 'prod' ? 0 : 2

/** The studio's own mini program, or its mall. Without WeChat nothing happens. */
export async function openMiniProgram(path = '', kind: 'vexo' | 'mall' = 'vexo') {
  try {
    if (!(await wechat.available())) return
    await wechat.launchMiniProgram({
      id: kind === 'vexo' ? appConfig.miniProgramOriginalId : appConfig.mallOriginalId,
      path: path || '/pages/index/index',
      type: miniProgramType,
    })
  } catch (error) {
    log.error('The mini program did not open:', error)
  }
}
