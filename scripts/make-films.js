// node scripts/make-films.js: makes the films of the local studio anew. Needs ffmpeg and a Chromium.
import { execFileSync } from 'node:child_process'
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { chromium } from '@playwright/test'
import { runnerImport } from 'vite'
import { findChromium } from './find-chromium.js'

const framesPerSecond = 8

/** Runs in the browser: the frames as JPEG. Poses fade into each other, a dot breathes, and a clock runs. */
async function drawFrames({ width, height, seconds, stills, framesPerSecond }) {
  const canvas = Object.assign(document.createElement('canvas'), { width, height })
  const pen = canvas.getContext('2d')
  const images = stills.map(({ svg }) =>
    Object.assign(new Image(), { src: `data:image/svg+xml,${encodeURIComponent(svg)}` }),
  )
  await Promise.all(images.map((image) => image.decode()))
  const held = seconds / stills.length

  return Array.from({ length: seconds * framesPerSecond }, (_, frame) => {
    const time = frame / framesPerSecond
    const index = Math.floor(time / held)
    pen.drawImage(images[Math.max(0, index - 1)], 0, 0)
    pen.globalAlpha = Math.min(1, (time % held) * 2)
    pen.drawImage(images[index], 0, 0)
    pen.globalAlpha = 1

    const top = height * 0.24
    pen.fillStyle = '#17474C'
    pen.font = '600 22px sans-serif'
    pen.fillText(new Date(time * 1000).toISOString().slice(14, 19), 24, top)
    pen.font = '15px sans-serif'
    pen.fillText(stills[index].title, 24, top + 24)
    pen.beginPath()
    pen.arc(104, top - 8, 3 + 5 * Math.sin((Math.PI * time) / 6) ** 2, 0, 2 * Math.PI)
    pen.fill()
    return canvas.toDataURL('image/jpeg', 0.95).split(',')[1]
  })
}

const { module } = await runnerImport('./server/media/storyboards.ts')
const browser = await chromium.launch({ executablePath: findChromium() })
const page = await browser.newPage()
const folder = mkdtempSync(join(tmpdir(), 'films-'))

for (const { name, sound, ...film } of module.filmMaterial()) {
  const frames = await page.evaluate(drawFrames, { ...film, framesPerSecond })
  const soundFile = join(folder, 'sound.wav')
  const file = `server/media/data/${name}.mp4`
  writeFileSync(soundFile, sound)
  const input = `-y -v error -f image2pipe -framerate ${framesPerSecond} -i - -i`
  // The index stands first, so that a player can begin before it has the whole file.
  const output = `-c:v libx264 -crf 27 -g 40 -pix_fmt yuv420p -c:a aac -ar 16000 -b:a 14k -t ${film.seconds} -movflags +faststart`
  execFileSync('ffmpeg', [...input.split(' '), soundFile, ...output.split(' '), file], {
    input: Buffer.concat(frames.map((frame) => Buffer.from(frame, 'base64'))),
  })
  console.log(file)
}

rmSync(folder, { recursive: true })
await browser.close()
