/*
 * Runs tables of inputs through the writers of Chinese numerals and durations and through the
 * lookup of file kinds, one test for each row.
 */
import { expect, test } from 'vitest'
import { getFileType } from './files'
import { chineseNumeral, durationInWords } from './words'

test.each([
  [0, '零'],
  [3, '三'],
  [10, '十'],
  [11, '十一'],
  [20, '二十'],
  [100, '一百'],
  [105, '一百零五'],
  [110, '一百一十'],
  [1011, '一千零一十一'],
  [1001, '一千零一'],
])('%i is written %s', (number, written) => expect(chineseNumeral(number)).toBe(written))

test.each([
  ['0:00:45', '45秒'],
  ['1:05:00', '1小时5分0秒'],
  ['00:00:00', '0秒'],
  ['01:00:09', '1小时9秒'],
])('%s is read %s', (duration, words) => expect(durationInWords(duration)).toBe(words))

// Only the last extension counts, so a.mp4.pdf is a file; a name without one is unknown.
test.each([
  ['a.amr', 'audio'],
  ['IMG_1.JPG', 'image'],
  ['IMG_2.HEIC', 'image'],
  ['a.mp4.pdf', 'file'],
  ['pdf', 'unknown'],
  ['a.', 'unknown'],
])('%s is a file of the kind %s', (name, kind) => expect(getFileType(name)).toBe(kind))
