/** The top categories of the courses, by kind: name and icon. */
export const categories = {
  follow_course: [
    ['晨间唤醒', 'sun-horizon'],
    ['体态调整', 'person-simple-tai-chi'],
    ['减脂塑形', 'fire-simple'],
    ['舒缓修复', 'leaf'],
  ],
  course: [
    ['零基础入门', 'plant'],
    ['理疗康复', 'first-aid-kit'],
    ['体式精进', 'barbell'],
  ],
} as const
