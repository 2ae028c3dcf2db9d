import dayjs from 'dayjs'

/** A moment as the server writes it: local time, "2030-01-31 18:30:00". */
export const serverTime = (ms: number) => dayjs(ms).format('YYYY-MM-DD HH:mm:ss')
