import { computed, reactive } from 'vue'
import { partnerApi, type ContactChange, type PartnerContact } from '@/api/PartnerApi'
import { afterLogin } from '@/hooks/account/after-login'
import { noteFailure } from '@/hooks/asking/failures'
import { useBusy } from '@/hooks/asking/use-busy'
import { useLatest } from '@/hooks/asking/use-latest'
import { useSavedForm } from '@/hooks/asking/use-saved-form'
import { useUpload } from '@/hooks/outside/use-upload'
import { media } from '@/platform/pictures/media'
import { backOrHome, toast, usePage } from '@/shell'
import { useAppStore } from '@/store'
import { copyToSession, keepInSession } from './session-partner'

const enterprise = 0
const personal = 1

/** The link and the picture of a code by which customers reach the partner. */
export function useContactForm() {
  const page = usePage()
  const store = useAppStore()
  const type = computed(() => store.userInfo.promotion_type)
  // The session has it from the page before, unless that got no answer.
  const partner = useLatest(partnerApi.getIndexDetail)
  keepInSession(() => partner.value)
  const askPartner = () => type.value === undefined && partner.run()
  void askPartner()
  afterLogin(askPartner)

  /** The path is null only once the partner has removed the picture. */
  function pictureOf(contact: PartnerContact): { url?: string | null; path?: string | null } {
    const field = type.value === personal ? 'wechat_qrcode' : 'enterprise_wechat_qrcode'
    return { url: contact[field], path: contact[`${field}_path`] ?? undefined }
  }

  const wechatData = useSavedForm(() => ({
    link: store.userInfo.enterprise_wechat_link ?? undefined,
    qrcodeImg: pictureOf(store.userInfo),
  }))
  const isFilled = computed(() => Boolean(wechatData.link || wechatData.qrcodeImg.url))

  const { upLoadFile } = useUpload()
  const [isUploading, uploadOnce] = useBusy()
  async function pickPicture() {
    const crop = { width: 200, height: 200, quality: 80 }
    const [file] = await media.pick({ kind: 'image', from: 'album', compressed: true, crop })
    if (file)
      await uploadOnce(async () => (wechatData.qrcodeImg = await upLoadFile(file, 'crm'))).catch(noteFailure)
  }

  /** What was emptied goes as null: a field that is left out would stay on the server. */
  function change(): ContactChange {
    const { link, qrcodeImg } = wechatData
    if (type.value === personal) return { wechat_qrcode: qrcodeImg.path }
    if (type.value !== enterprise) return {}
    return { enterprise_wechat_link: link === '' ? null : link, enterprise_wechat_qrcode: qrcodeImg.path }
  }

  const [, once] = useBusy()
  async function save() {
    if (!isFilled.value || isUploading.value) return
    // Without the kind of contact there would be nothing to save.
    if (type.value === undefined) await partner.needed()
    if (type.value === enterprise && wechatData.link && !wechatData.link.includes('https://')) {
      return toast('请输入正确的顾问链接')
    }
    wechatData.qrcodeImg = pictureOf(await partnerApi.crmupdate(change()))
    void partnerApi.getIndexDetail().then(copyToSession, noteFailure)
    toast('保存成功')
    if (page.alive) await backOrHome()
  }

  return reactive({
    wechatData,
    isEnterprise: computed(() => type.value === enterprise),
    isFilled,
    isUploading,
    pickPicture,
    removePicture: () => (wechatData.qrcodeImg = { path: null }),
    save: () => once(save),
  })
}
