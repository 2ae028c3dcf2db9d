import type { Logger } from '@/utils/log'

const none = { attempts: 0, successes: 0, failures: 0, lastRefreshTime: 0, averageDuration: 0 }

/** How renewals have gone since the last logout, for whoever reads the log of a member who keeps losing the session. */
export function createRefreshMetrics(log: Logger) {
  const metrics = { ...none }
  return {
    attempted: () => void metrics.attempts++,
    failed: () => void metrics.failures++,
    succeeded(startedAt: number) {
      const duration = Date.now() - startedAt
      metrics.successes++
      metrics.lastRefreshTime = Date.now()
      metrics.averageDuration = metrics.averageDuration ? (metrics.averageDuration + duration) / 2 : duration
      log.info('Token 刷新指标', { ...metrics, successRate: metrics.successes / metrics.attempts })
    },
    read: () => ({ ...metrics }),
    reset: () => void Object.assign(metrics, none),
  }
}
