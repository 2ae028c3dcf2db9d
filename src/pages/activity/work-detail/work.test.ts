/*
 * Checks for which flows of steps a vote counts as open, and which addresses of a work are turned
 * into files to show.
 */
import { expect, test } from 'vitest'
import type { ActivityProcess } from '@/api/records/activities'
import { filesOf, isVotingOpen } from './work'

/**
 * Neither step has a status, so it counts as unfinished until a case adds status 1.
 */
const vote = { stage_id: 2, type: 'work-vote' } as const
const group = { stage_id: 1, type: 'group' } as const

test.each<[string, ActivityProcess, boolean]>([
  ['the first unfinished step', { process: [{ ...group, status: 1 }, vote] }, true],
  ['still to come', { process: [{ stage_id: 1, type: 'review', status: 0 }, vote] }, false],
  ['finished', { process: [{ ...vote, status: 1 }] }, false],
  ['inside the current group', { current: group, process: [{ ...group, actives: [vote] }] }, true],
  [
    'behind the current group',
    { current: group, process: [{ ...group, status: 1, actives: [] }, vote] },
    false,
  ],
])('a vote that is %s', (_, flow, isOpen) => expect(isVotingOpen(flow)).toBe(isOpen))

test('only files on the web are shown, and a heic picture as a png', () => {
  // The first address ends in .pdf but is dropped for its scheme; the last is a document in spite
  // of ?v=1.
  const content = ['javascript:alert(1)//http.pdf', 'https://a.example/1.HEIC', 'https://a.example/2.pdf?v=1']
  expect(filesOf({ id: 1, content })).toMatchObject([
    { url: 'https://a.example/1.HEIC?x-oss-process=image/format,png', fileType: 'image' },
    { fileType: 'file', isDocument: true },
  ])
})
