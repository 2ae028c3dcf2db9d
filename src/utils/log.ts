export const LogLevel = { DEBUG: 0, INFO: 1, WARN: 2, ERROR: 3, NONE: 100 } as const
export type LogLevel = (typeof LogLevel)[keyof typeof LogLevel]

let level: LogLevel = LogLevel.INFO

export function setLogLevel(next: LogLevel) {
  level = next
}

/** A named logger. Lines never carry a credential: callers log messages, codes and states, not records. */
export function createLogger(name = '') {
  const prefix = () => `[${new Date().toTimeString().slice(0, 8)}]${name && `[${name}]`}`

  function writer(method: 'log' | 'info' | 'warn' | 'error', word: keyof typeof LogLevel) {
    return (...values: unknown[]) => {
      // eslint-disable-next-line no-console -- the one place that writes to it
      if (level <= LogLevel[word]) console[method](`${prefix()} ${word}:`, ...values)
    }
  }
  return {
    debug: writer('log', 'DEBUG'),
    info: writer('info', 'INFO'),
    warn: writer('warn', 'WARN'),
    error: writer('error', 'ERROR'),
  }
}
