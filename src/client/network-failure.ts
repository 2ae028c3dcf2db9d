/**
 * Turns a call's missing answer into a title, advice and a code, judged by the network type first
 * and then by the failure's message.
 */
export interface NetworkFailure {
  /** What the phone says. */
  message: string
  networkType?: string
  duration?: number
}

const unreachable = '连接异常'
const lost = '网络连接失败'

/** The first that fits tells people what to do, and support what it was. */
const causes: [signs: RegExp, title: string, advice: string, code: string][] = [
  [/timeout|超时|timed out/, '网络超时', '请求超时，请检查网络状况后重试', 'NET_TIMEOUT'],
  [
    /unknownhost|unable to resolve|no address associated|hostname/,
    unreachable,
    '无法连接服务器，请稍后重试',
    'NET_DNS',
  ],
  [/ssl|cert|handshake/, unreachable, '无法建立安全连接，请稍后重试', 'NET_SSL'],
  [
    /connection reset|econnreset|connection refused|econnrefused/,
    lost,
    '网络连接中断，请检查网络后重试',
    'NET_RESET',
  ],
  [/^/, lost, '网络异常，请检查网络设置后重试', 'NET_UNKNOWN'],
]

export function diagnoseNetworkError({ message, networkType }: NetworkFailure) {
  // Goes before the message: a timeout without any network is NET_OFFLINE, not NET_TIMEOUT.
  if (networkType === 'none') {
    return {
      title: '网络未连接',
      advice: '当前设备未连接网络，请检查 WiFi 或移动数据后重试',
      code: 'NET_OFFLINE',
    }
  }
  // The signs are in lower case, so the message must be too. The last one fits even an empty text,
  // so something is found whatever the message.
  const [, title, advice, code] = causes.find(([signs]) => signs.test(message.toLowerCase()))!
  return { title, advice, code }
}
