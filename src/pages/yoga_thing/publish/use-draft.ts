/*
 * Holds the form of a post, filled from the post in the address or from files picked before.
 * `publish` checks the form and hands it to `send`, with `findUnheard` standing by for a try whose
 * answer was lost. `original` decides between the two kinds of sending: with it the post is
 * changed, without it a new one is written. It must therefore be loaded before an edit may go out.
 */
import { computed, ref } from 'vue'
import { listOf, recordOf } from '@/api/answers'
import { momentApi, type MomentDetail } from '@/api/MomentApi'
import { needLogin } from '@/hooks/account/need-login'
import { useBusy } from '@/hooks/asking/use-busy'
import { useLatest } from '@/hooks/asking/use-latest'
import { useUpload, type UploadedFile } from '@/hooks/outside/use-upload'
import { localFiles } from '@/platform/files'
import { backOrHome, dialog, onBackPress, toast, usePage } from '@/shell'
import { useAppStore } from '@/store'
import { knownId } from '@/utils/ids'
import { hasDefaultNickname } from '@/utils/member'
import { parseJson } from '@/utils/text'
import { tellChange } from '../posts/post-changes'
import { viewer } from '../viewer'
import { maxImageLen } from './picture-limit'

/** Anybody can write an address: only files that the picker gave count. */
function pickedFiles(data: string | undefined) {
  const named = parseJson<({ path?: string; tempFilePath?: string } | null)[]>(data, [])
  // Valid JSON may still be something other than a list, such as `{"path":1}`.
  if (!Array.isArray(named)) return []
  return named
    .flatMap((file) => localFiles.find(file?.tempFilePath ?? file?.path ?? '') ?? [])
    .slice(0, maxImageLen)
}

/**
 * A picture without a stored path keeps its address as the path, so it isn't lost when the post is
 * sent again.
 */
const picturesOf = ({ content }: MomentDetail): UploadedFile[] =>
  (content?.images ?? []).map((url, index) => ({ url, path: content?.images_path?.[index] ?? url, name: '' }))

/** A post while it is written or changed. */
export function useDraft() {
  const page = usePage()
  const store = useAppStore()
  const id = knownId(page.query.message_id)
  const text = ref('')
  const pictures = ref<UploadedFile[]>([])
  const asksNickname = ref(false)

  // Each run overwrites the form, including what was typed meanwhile.
  const original = useLatest(async () => {
    const post = recordOf(await momentApi.getDetail({ id: id ?? '', from_uid: viewer() }))
    text.value = post?.info ?? ''
    pictures.value = post ? picturesOf(post) : []
    return post
  })
  /** A post that didn't come can't be changed: an empty form would overwrite it. */
  const isReady = computed(() => !id || Boolean(original.value))

  const { uploadInTurn } = useUpload()
  const [isArriving, whileArriving] = useBusy()
  const picked = pickedFiles(page.query.data)
  if (id) void original.run()
  else if (picked.length) {
    // Each picture joins the form once it is stored; `publish` does nothing until all are through.
    void whileArriving(() => uploadInTurn(picked, 'moment', (stored) => pictures.value.push(stored)))
  }

  const [isSending, once] = useBusy()
  let isPublished = false
  /** By its pictures a post is known that has arrived unheard. */
  let sentPictures = ''

  /** Such a post is changed by the next try, not written twice. */
  async function findUnheard() {
    // An edited post keeps its `original`, and no list is asked for. A new one sent with
    // `moment/a.jpg` is looked for among the latest ten by that path; if none matches, the next
    // try writes it anew.
    original.value ??= listOf(await momentApi.getWorkList({ page: 1, limit: 10 })).find(
      ({ content }) => String(content?.images_path) === sentPictures,
    )
    // The sending is due either way, as a change or as a new post.
    return true
  }

  async function send(info: string) {
    const images_path = pictures.value.map(({ path }) => path)
    // Noted before the request, so that it is known even if the answer never comes.
    sentPictures = String(images_path)
    const images = pictures.value.map(({ url }) => url)
    const editedId = original.value?.id
    await momentApi.publish({
      id: editedId,
      info: info || undefined,
      content: { type: 'picture', images: images_path },
    })
    // Set before leaving, since the page may still take a tap while it closes.
    isPublished = true
    if (editedId) {
      // Other views need the addresses to show the pictures, while the server was sent only the
      // paths.
      void tellChange(editedId, {
        info,
        content: { type: 'picture', images, images_path },
        front_cover: images[0],
      })
    }
    toast('发布成功', { ms: 2000 })
    if (page.alive) await backOrHome()
  }

  async function publish() {
    // While pictures arrive, a post would go out without the rest of them.
    if (isPublished || isArriving.value || !isReady.value) return
    const info = text.value.trim()
    if (!pictures.value.length) return toast(info ? '请上传图片哟' : '您还没有编辑内容哟')
    if (!needLogin()) return
    asksNickname.value = hasDefaultNickname(store.userInfo)
    if (!asksNickname.value) await once(() => send(info), findUnheard)
  }

  async function leave() {
    // Who left now would lose the text if it failed.
    if (isSending.value) return
    const isMeant = await dialog({ content: '确定退出此次编辑？', confirmColor: '#00CCC3' })
    if (isMeant && page.alive) await backOrHome()
  }
  // A way back taken by code passes, or `leave` would ask again after its own `backOrHome`.
  // Otherwise true holds the page while the dialog asks.
  onBackPress(({ from }) => {
    if (from === 'code' || !isReady.value) return
    void leave()
    return true
  })

  return { original, isReady, text, pictures, isArriving, isSending, asksNickname, publish, leave }
}
