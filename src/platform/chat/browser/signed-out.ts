/*
 * Makes a new error, coded `signed-out`, at each call.
 */
import { ServiceError } from '../../service'

export const signedOut = () => new ServiceError('signed-out', '聊天服务未登录')
