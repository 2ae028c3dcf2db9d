/* eslint-disable no-console -- the one place that writes to it */
export const LogLevel = { DEBUG: 0, INFO: 1, WARN: 2, ERROR: 3, NONE: 100 } as const
export type LogLevel = (typeof LogLevel)[keyof typeof LogLevel]

/**
 * Until `setLogLevel` lowers it, `debug`, `dir`, `time` and `timeEnd` write nothing.
 */
let level: LogLevel = LogLevel.INFO

/** One level serves all loggers. */
export function setLogLevel(next: LogLevel) {
  level = next
}

/** Calls chain. Lines never carry a credential: callers log messages, codes and states, not records. */
export interface Logger {
  getPrefix(): string
  setModule(name: string): Logger
  debug(...values: unknown[]): Logger
  info(...values: unknown[]): Logger
  warn(...values: unknown[]): Logger
  error(...values: unknown[]): Logger
  group(title: string): Logger
  groupEnd(): Logger
  dir(value: unknown): Logger
  time(label: string): Logger
  timeEnd(label: string): Logger
}

/**
 * `moduleName` is also the logger's state: `setModule` changes it for later lines of this logger
 * alone.
 */
export function createLogger(moduleName = ''): Logger {
  const getPrefix = () => `[${new Date().toTimeString().slice(0, 8)}]${moduleName && `[${moduleName}]`}`

  // Writes when the level is no higher than the rank given: at WARN (2) an ERROR (3) passes and an
  // INFO (1) doesn't, and NONE (100) stops them all. `write` is a function so that a silenced line
  // costs no prefix. The logger comes back either way, which keeps calls chaining.
  function upTo(highest: keyof typeof LogLevel, write: () => void) {
    if (level <= LogLevel[highest]) write()
    return logger
  }

  const line =
    (channel: 'log' | 'info' | 'warn' | 'error', word: keyof typeof LogLevel) =>
    (...values: unknown[]) =>
      upTo(word, () => console[channel](`${getPrefix()} ${word}:`, ...values))

  const logger: Logger = {
    getPrefix,
    setModule(name) {
      moduleName = name
      return logger
    },
    debug: line('log', 'DEBUG'),
    info: line('info', 'INFO'),
    warn: line('warn', 'WARN'),
    error: line('error', 'ERROR'),
    // Groups rank as errors, opening and closing alike, so that at an unchanged level they stay
    // paired.
    group: (title) => upTo('ERROR', () => console.group(`${getPrefix()} ${title}`)),
    groupEnd: () => upTo('ERROR', () => console.groupEnd()),
    dir: (value) => upTo('DEBUG', () => console.dir(value)),
    time: (label) => upTo('DEBUG', () => console.time(label)),
    timeEnd: (label) => upTo('DEBUG', () => console.timeEnd(label)),
  }
  return logger
}
