import { defineAsyncComponent, type Component } from 'vue'
import 'virtual:uno.css'
import { memberApi } from '@/api/MemberApi'
import { addToPanel } from '@/shell/panel'
import { startShell } from '@/shell/start'
import { startSession } from '@/ums'

/** Page files begin with a small letter; the components beside them with a capital. */
const files = import.meta.glob<{ default: Component }>('./pages/**/[a-z]*.vue')

startSession(memberApi.memberInfo)

const demoMember = new URLSearchParams(location.search).get('as')
if (demoMember) await import('@/ums/demo').then(({ enterAs }) => enterAs(demoMember))
addToPanel(defineAsyncComponent(() => import('@/ums/DemoMember.vue')))

void startShell(
  Object.fromEntries(
    Object.entries(files).map(([file, load]) => [file.slice('./'.length, -'.vue'.length), load]),
  ),
)
