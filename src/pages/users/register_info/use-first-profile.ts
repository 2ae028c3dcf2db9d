import { ref } from 'vue'
import { memberApi } from '@/api/MemberApi'
import { backPastLogin } from '@/hooks/account/back-past-login'
import { tellFailure } from '@/hooks/asking/failures'
import { isOwnNickname } from '@/hooks/account/own-nickname'
import { useBusy } from '@/hooks/asking/use-busy'
import { useUpload, type UploadedFile } from '@/hooks/outside/use-upload'
import { media } from '@/platform/pictures/media'
import { onBackPress, toast } from '@/shell'
import { ums } from '@/ums'

/** The picture and the name of a member who has just logged in for the first time. */
export function useFirstProfile() {
  const avatar = ref<UploadedFile>()
  const nickname = ref('')
  const [uploading, uploadOnce] = useBusy()
  const [busy, once] = useBusy()
  const { upLoadFile } = useUpload()

  // The pages below belong to a login that is over: leaving this one goes past them, too.
  onBackPress(({ from }) => {
    if (from === 'code') return
    void backPastLogin()
    return true
  })

  async function selectImage() {
    const [picture] = await media.pick({ kind: 'image', from: 'album', compressed: true })
    if (!picture) return
    avatar.value = undefined
    avatar.value = await uploadOnce(() => upLoadFile(picture, 'admin')).catch(() => undefined)
  }

  function submit() {
    if (!nickname.value) return toast('请填写昵称')
    if (!isOwnNickname(nickname.value)) return
    return once(async () => {
      await memberApi.updateMemberInfo({ nickname: nickname.value, avatar: avatar.value?.path })
      ums.authService.setUser({ nickname: nickname.value })
      await backPastLogin()
    }).catch((error) => tellFailure(error, '修改失败'))
  }

  return { avatar, nickname, uploading, busy, selectImage, submit }
}
