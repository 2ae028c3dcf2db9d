import { computed, reactive, ref } from 'vue'
import { activityApi } from '@/api/ActivityApi'
import { recordOf } from '@/api/answers'
import type { FormValues } from '@/api/records/activity-forms'
import type { ActivityWork, WorkOptions, WorkSet } from '@/api/records/activity-works'
import { useBusy } from '@/hooks/asking/use-busy'
import { useLatest } from '@/hooks/asking/use-latest'
import { backOrHome, storage, toast, usePage } from '@/shell'
import { useAppStore } from '@/store'
import { knownId, sameId } from '@/utils/ids'
import { fileNameOf } from '../files'
import { isFileField, workFields } from '../form/fields'
import { useForm } from '../form/use-form'
import { useWorkFiles } from './use-work-files'

/** An editor drops the blanks that begin a paragraph, unless they are of the kind that doesn't break. */
const withIndents = (html: string) =>
  html.replace(
    /(^|<(?:p|div|li|h\d|br)\b[^>]*>)([ \u3000]+)(?!\s|<(?!(?:b|i|u|strong|em|span)\b)|$)/g,
    (_, tag: string, blanks: string) =>
      tag + blanks.replaceAll('\u3000', '\u00a0\u00a0').replaceAll(' ', '\u00a0'),
  )

/** A work that is handed in or changed, by the settings that its step has left in the storage. */
export function useWork() {
  const page = usePage()
  const store = useAppStore()
  const activity_id = page.query.activity_id ?? ''
  const stage_id = knownId(page.query.stage_id)
  let work_id = knownId(page.query.work_id)
  if (page.query.user_id && !store.activityUserId) store.setActivityUserId(page.query.user_id)
  const user_id = knownId(store.activityUserId)

  const options = storage.get<WorkOptions>('upload_work_options') ?? {}
  const storedSet = storage.get<WorkSet>('upload_work_set') ?? {}
  const changes = ref(storage.get<number>('modify_times') ?? 0)
  const changesLeft = computed(() => Math.max(0, (options.max_modify_times ?? 0) - changes.value))
  page.onGone(() => storage.remove('modify_times'))

  const stage = useLatest(() => activityApi.getStageInfo({ activity_id, stage_id, user_id }))
  if (stage_id) void stage.run()
  const set = computed(() => stage.value?.work_set ?? storedSet)
  const isArticle = computed(() => set.value.work_type === 'article')
  /** Characters of an article, or megabytes of a file. */
  const limit = computed(() => (stage.value?.work_options ?? options).content_max ?? undefined)
  const mostFiles = options.content_num_max || 1

  const title = ref('')
  const article = ref('')
  const files = useWorkFiles(() => ({
    type: set.value.work_type ?? '',
    most: mostFiles,
    megabytes: limit.value,
  }))
  const form = useForm(() => workFields(storedSet.fields))
  /** The values of the extra fields as the server keeps them. */
  let stored: FormValues = {}

  function takeOver(work: ActivityWork) {
    title.value = work.title ?? ''
    // What the storage held is gone when the page was made anew.
    changes.value = work.modify_times ?? changes.value
    if (work.type === 'article') article.value = withIndents(String(work.content ?? ''))
    else
      files.list = [work.content || []]
        .flat()
        .map((url) => ({ url, path: fileNameOf(url), name: fileNameOf(url) }))
    // The work keeps its values by name, the form by key.
    const keyOf = (name: string) => form.fields.find((field) => field.name === name)?.key ?? name
    stored = Object.fromEntries(
      work.fields?.map(({ name, value }) => [keyOf(name), value ?? undefined]) ?? [],
    )
    form.values = { ...stored }
  }

  /** True once there is something to fill in: at once for a new work. */
  const ready = useLatest(async () => {
    if (!work_id) return true
    const work = recordOf(await activityApi.getWorkById({ id: work_id, activity_id }))
    if (work) takeOver(work)
    return work !== undefined
  })
  void ready.run()

  /** A file that the work holds already goes back by its name. */
  function withFileNames(values: FormValues): FormValues {
    const kept = form.fields.filter(
      (field) => isFileField(field) && values[field.key] && values[field.key] === stored[field.key],
    )
    return { ...values, ...Object.fromEntries(kept.map(({ key }) => [key, fileNameOf(String(values[key]))])) }
  }

  function content() {
    if (isArticle.value) return article.value.trim()
    const paths = files.list.map(({ path }) => path)
    return mostFiles > 1 ? paths : paths[0]
  }

  /** A later one may be current by now. */
  async function askStep() {
    if (stage_id) return activityApi.getStageInfo({ activity_id, stage_id, user_id })
    const { process } = await activityApi.process(activity_id, user_id)
    return process?.find(({ type }) => type === 'upload_work')?.info
  }

  async function finish() {
    toast('提交成功', { ms: 2000 })
    await page.wait(2000)
    await backOrHome()
  }

  /** The work as it stands, once nothing is missing. */
  async function filledIn() {
    if (!(await files.arrived()) || !page.alive) return
    const values = form.submit()
    if (!values) return
    if (!title.value.trim()) return void toast('请输入作品名称')
    if (!content()?.length) return void toast(isArticle.value ? '请输入作品内容' : '请上传作品')
    const fields = Object.keys(values).length ? withFileNames(values) : undefined
    return { title: title.value, content: content(), fields }
  }

  let sent: Awaited<ReturnType<typeof filledIn>>

  /** One that has arrived unheard is there to be changed, and done when nothing was changed since. */
  async function isStillDue() {
    const work = await filledIn()
    if (!work) return false
    const namesIn = (content: ActivityWork['content']) =>
      isArticle.value ? content : [content ?? []].flat().map(fileNameOf).join()
    const arrived = (await askStep())?.works?.find((one) =>
      work_id
        ? sameId(one.id, work_id) && Number(one.modify_times) > changes.value
        : one.title?.trim() === sent?.title.trim() && namesIn(one.content) === namesIn(sent?.content),
    )
    if (!arrived) return true
    work_id = knownId(arrived.id)
    changes.value = arrived.modify_times ?? 0
    return JSON.stringify(work) !== JSON.stringify(sent) || finish()
  }

  const [busy, once] = useBusy()
  const submit = () =>
    once(async () => {
      sent = await filledIn()
      if (!sent) return
      await activityApi.handle({ activity_id, ...sent, work_id, stage_id, user_id })
      await finish()
    }, isStillDue)

  return reactive({
    ready,
    set,
    isArticle,
    limit,
    mostFiles,
    changesLeft,
    title,
    article,
    files,
    form,
    busy,
    submit,
  })
}
