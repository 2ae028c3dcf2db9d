/*
 * Draws the same poster twice in a real browser, first with its picture blocked and then with it
 * served, and reads single pixels of the file to see what was painted.
 */
import { expect, test } from '@playwright/test'

test('a poster tells what it lacks, and is whole when asked for again', async ({ page }) => {
  // The route handler reads this at each request, so changing it is enough for the second drawing.
  let isDown = true
  await page.route('**/api/oss/course/1.jpg*', (route) => (isDown ? route.abort() : route.continue()))
  await page.goto('')

  const draw = () =>
    page.evaluate(async () => {
      const { drawPoster } = await import('/src/platform/pictures/poster.ts' as string)
      const { file, missing } = await drawPoster({
        width: 300,
        height: 400,
        views: [
          { type: 'rect', background: '#ff0000', width: 300, height: 400 },
          { type: 'image', url: '/api/oss/course/1.jpg', width: 300, height: 200 },
          { type: 'text', content: '■', left: 100, top: 250, fontSize: 100, color: '#0000ff' },
        ],
      })
      const picture = await createImageBitmap(await (await fetch(file.path)).blob())
      const context = new OffscreenCanvas(picture.width, picture.height).getContext('2d')!
      context.drawImage(picture, 0, 0)
      // The file has three pixels to a unit: (450, 300) is (150, 100) on the poster, inside the
      // picture, (450, 900) is the middle of the blue square, and (20, 1180) is bare background.
      const isRed = (x: number, y: number) => {
        const [red = 0, green = 0, blue = 0] = context.getImageData(x, y, 1, 1).data
        return red > 200 && green < 50 && blue < 50
      }
      return {
        missing,
        size: [file.width, file.height],
        red: { picture: isRed(450, 300), text: isRed(450, 900), paper: isRed(20, 1180) },
      }
    })

  const size = [900, 1200]
  const red = { picture: true, text: false, paper: true }
  expect(await draw()).toEqual({ size, missing: ['/api/oss/course/1.jpg'], red })
  isDown = false
  expect(await draw()).toEqual({ size, missing: [], red: { ...red, picture: false } })
})
