import { expect, test } from 'vitest'
import { tagsThatFit } from './course-tags'

test.each([
  [['睡前', '情绪', '释放', '放松'], 3],
  [['深度放松', '觉察身体', '助眠'], 3],
  [['深度放松', '觉察身体', '睡不着'], 2],
  [['唯一'], 1],
  [undefined, 0],
])('%s: the first %i fit', (names, count) =>
  expect(tagsThatFit(names)).toEqual((names ?? []).slice(0, count)),
)
