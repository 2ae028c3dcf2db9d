const digits = [...'零一二三四五六七八九']
const places = ['', '十', '百', '千', '万', '十万', '百万', '千万', '亿', '十亿', '百亿', '千亿']

/** 12 is 十二, 101 一百零一. */
export function chineseNumeral(number: number): string {
  const written = [...String(number)]
    .map((digit, index, all) =>
      digit === '0' ? '零' : digits[Number(digit)]! + places[all.length - 1 - index],
    )
    .join('')
    .replace(/零+/g, '零')
    .replace(/(.)零$/, '$1')
  return number < 100 ? written.replace(/^一十/, '十') : written
}

/** "00:01:05" is 1分5秒. */
export function durationInWords(duration: string): string {
  const [hours = 0, minutes = 0, seconds = 0] = duration.split(':').map((part) => parseInt(part, 10) || 0)
  return `${hours ? `${hours}小时` : ''}${minutes ? `${minutes}分` : ''}${seconds}秒`
}

/** What a member answered in a form: a text, a choice with its label, or several choices. */
export function answerText(value: unknown): string {
  if (Array.isArray(value)) return value.map(answerText).join('、')
  return String((typeof value === 'object' ? (value as { label?: unknown } | null)?.label : value) ?? '')
}
