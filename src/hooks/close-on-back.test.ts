/*
 * Opens a sheet on a page, presses the phone's back and checks that the sheet's flag falls while
 * the page stack stays the same.
 */
import { expect, test } from 'vitest'
import { ref } from 'vue'
import { pages, pressBack } from '@/shell'
import { inPage } from '../../tests/in-page'
import { closeOnBack } from './close-on-back'

test.each(['pages/mine/index', 'pages/course/index'])(
  'on %s it closes the sheet, not the page',
  async (route) => {
    const show = ref(true)
    await inPage(() => closeOnBack(show), route)
    await pressBack()
    expect(show.value).toBe(false)
    expect(pages().map((page) => page.route)).toEqual([route])
  },
)
