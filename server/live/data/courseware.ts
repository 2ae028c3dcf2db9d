/*
 * Maps a courseware id to the ordered pages a class can show, as plain data that the teaching area
 * looks up by number.
 */
import type { CoursewarePage } from '../../../src/api/CloudRoomApi.ts'
import { filmOf, pictureOf, type FilmName, type Subject } from '../../media/library.ts'

const picture = (subject: Subject, number: number): CoursewarePage => ({
  type: 'image',
  file_url_path: pictureOf(subject, number),
})

/**
 * The number picks the cover and not the film: film('class', 3) plays the class film behind
 * picture 3.
 */
const film = (name: FilmName, number: number): CoursewarePage => ({
  type: 'video',
  file_url_path: filmOf(name).url,
  cover_path: pictureOf('woman', number),
})

/** What coaches show in open classes, by its id. */
export const courseware: Record<string, CoursewarePage[]> = {
  1: [picture('studio', 1), picture('props', 2), film('class', 3), picture('meditation', 4)],
  2: [picture('landscape', 1), film('breathing', 5), picture('tea', 2)],
}
