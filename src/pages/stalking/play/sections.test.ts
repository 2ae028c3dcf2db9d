/*
 * Checks the section helpers on three neighbouring sections of a ten-minute film, and the black
 * bars beside a film on one fixed screen.
 */
import { expect, test } from 'vitest'
import { letterbox } from './letterbox'
import { sectionMarks, sectionsOf, timeLeft, trackSection } from './sections'

/**
 * The shared boundary 00:01:59.700 rounds to 120 for both neighbours, so 120 s is still section 0
 * and 120.1 s is section 1.
 */
const sections = sectionsOf([
  { name: '热身', start_time: '00:00:00', end_time: '00:01:59.700', time: 120 },
  { name: '站立', start_time: '00:01:59.700', end_time: '00:07:00', time: 300 },
  { name: '放松', start_time: '00:07:00', end_time: '00:10:00', time: 180 },
])

test.each([
  [0, 120, 0],
  [0, 120.1, 1],
  [0, 500, 1],
  [2, 10, 2],
  [2, 700, 2],
])('from section %i at %f s the player is in section %i', (index, position, expected) => {
  expect(trackSection(sections, index, position)).toBe(expected)
})

test.each([
  [59, { minutes: 1, seconds: 1 }],
  [60, { seconds: 60 }],
  [125, { seconds: 0 }],
])('at %i s the first section has %j left', (position, left) => {
  expect(timeLeft(sections[0]!, position)).toEqual(left)
})

test('the sections share the bar by their lengths', () => {
  expect(sectionMarks(sections, 600, 1200)).toEqual([239, 599, 359])
})

// With an empty name the ratio comes from 640 by 480: (2400 − 1080 × 4/3) / 2 = 480.
test.each([
  ['16_9', 240],
  ['20_9', 0],
  ['', 480],
])('a film of ratio "%s" leaves bars of %i px', (ratio, inset) => {
  expect(letterbox([1080, 2400], ratio, { PlayURL: '', Width: 640, Height: 480 })).toBeCloseTo(inset)
})
