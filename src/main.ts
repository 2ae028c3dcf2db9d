import type { Component } from 'vue'
import 'virtual:uno.css'
import { startShell } from '@/shell/start'
import { startUp } from '@/start-up'

/** Page files begin with a small letter; the components beside them with a capital. */
const files = import.meta.glob<{ default: Component }>('./pages/**/[a-z]*.vue')

async function start() {
  await startUp()
  await startShell(
    Object.fromEntries(
      Object.entries(files).map(([file, load]) => [file.slice('./'.length, -'.vue'.length), load]),
    ),
  )
}

// Never awaited here: the code of the pages waits until this module has run.
void start()
