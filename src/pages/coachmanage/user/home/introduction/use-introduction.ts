/*
 * Edits the part of a coach's introduction that the page's address names, and sends the whole of
 * it back. Loading fills `form` and keeps the coach as it came; `save` builds the request from
 * both. For directions, `tiles` joins the studio's list with the chosen ids, and `toggle` changes
 * those ids.
 */
import { computed, reactive } from 'vue'
import { listOf, recordOf } from '@/api/answers'
import { coachApi } from '@/api/CoachApi'
import { privateCourseApi } from '@/api/PrivateCourseApi'
import type { Coach, IntroductionRequest } from '@/api/records/workbench'
import type { Id } from '@/api/types'
import { useBusy } from '@/hooks/asking/use-busy'
import { useLatest } from '@/hooks/asking/use-latest'
import type { UploadedFile } from '@/hooks/outside/use-upload'
import { back, toast, usePage } from '@/shell'
import { sameId } from '@/utils/ids'
import { currentOrg } from '../../../current-org'

/** The parts of an introduction by their names, and the field that each fills. */
const parts: Record<string, 'class_direction' | 'profile' | 'display_pics' | 'certificate_pics'> = {
  擅长方向: 'class_direction',
  个人介绍: 'profile',
  个人风采照: 'display_pics',
  个人荣誉: 'certificate_pics',
}

/** By their paths: a picture without an address still goes back to the server. */
const picturesOf = (paths?: string[] | null, urls?: string[] | null): UploadedFile[] =>
  (paths ?? []).map((path, index) => ({ path, url: urls?.[index] ?? path, name: '' }))

/**
 * The ids are copied, so toggling doesn't change the coach that was loaded. An empty coach gives
 * empty lists, which shape the form before the answer.
 */
const formOf = (coach: Partial<Coach>) => ({
  profile: coach.profile,
  directionIds: [...(coach.class_direction ?? [])],
  photos: picturesOf(coach.display_pics, coach.display_pics_url),
  honours: picturesOf(coach.certificate_pics, coach.certificate_pics_url),
})

/** Edits one part of the introduction. Saving replaces the whole, so there is no form until that has loaded. */
export function useIntroduction() {
  const page = usePage()
  const { type: name = '' } = page.query
  // The name comes from the page's address. Looking at own keys alone keeps a name such as
  // "toString" from finding something inherited.
  const part = Object.hasOwn(parts, name) ? parts[name] : undefined
  const orgId = currentOrg()
  const [, once] = useBusy()
  const form = reactive(formOf({}))
  page.title = `设置${name}`

  const loaded = useLatest(async () => {
    const coach = recordOf(await coachApi.getDetail(orgId))
    if (!coach) return
    // The list of directions is asked for only when they are the part being edited, as it needs
    // the coach's organization first.
    const directions =
      part === 'class_direction' ? listOf(await privateCourseApi.classmode(1, coach.organization_id)) : []
    Object.assign(form, formOf(coach))
    return { coach, directions }
  })
  void loaded.run()

  const tiles = computed(() =>
    (loaded.value?.directions ?? []).map((direction) => ({
      ...direction,
      chosen: form.directionIds.some((id) => sameId(id, direction.id)),
    })),
  )

  // If filtering made the list shorter, the id was chosen and is now gone; otherwise it is added
  // at the end. With 3 and 4 chosen, 4 leaves 3, while 5 gives 3, 4, 5.
  function toggle(id: Id) {
    const others = form.directionIds.filter((other) => !sameId(other, id))
    form.directionIds = others.length < form.directionIds.length ? others : [...others, id]
  }

  function requestOf(coach: Coach): IntroductionRequest {
    // Taken from the tiles, so the ids follow the order of the studio's list, and a chosen id that
    // the list no longer has is left out. When another part is edited there are no tiles, and the
    // coach's own directions go back instead.
    const chosenIds = tiles.value.filter(({ chosen }) => chosen).map(({ id }) => id)
    return {
      profile: form.profile,
      class_direction: part === 'class_direction' ? chosenIds : coach.class_direction,
      display_pics: form.photos.map(({ path }) => path),
      certificate_pics: form.honours.map(({ path }) => path),
      initial_teaching_year: coach.initial_teaching_year,
      ums_user_id: coach.id,
      platform_coach_id: coach.platform_coach_id,
    }
  }

  async function save() {
    if (!loaded.value) return
    const body = requestOf(loaded.value.coach)
    // The length serves for text and lists alike. The check concerns the edited part; the others
    // may be empty.
    if (part && !body[part]?.length) return toast(`请设置${name}`)
    await coachApi.updateInfo(body, orgId)
    toast('修改成功')
    await page.wait(500)
    await back()
  }

  return { part, loaded, form, tiles, toggle, save: () => once(save) }
}
