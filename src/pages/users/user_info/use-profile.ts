/*
 * Sends changes of the picture, gender or birthday to the server and copies what it answers into
 * the session's user. The store follows that user, so nothing is kept here but the busy flag.
 */
import { computed, reactive } from 'vue'
import { memberApi } from '@/api/MemberApi'
import { noteFailure, tellFailure } from '@/hooks/asking/failures'
import { useBusy } from '@/hooks/asking/use-busy'
import { useUpload } from '@/hooks/outside/use-upload'
import { media } from '@/platform/pictures/media'
import { toast } from '@/shell'
import { useAppStore } from '@/store'
import { ums } from '@/ums'

/** What the member can change of the record; the page shows the store's, which follows the session's user. */
export function useProfile() {
  const store = useAppStore()
  const { upLoadFile } = useUpload()
  const [sending, once] = useBusy()

  return reactive({
    sending,
    /** Visitors have no picture of their own. */
    hasPicture: computed(() => !store.userInfo.nickname?.includes('游客')),

    async changeAvatar() {
      // Picking stays outside once, so sending isn't set while the album is open; a cancelled pick
      // ends here.
      const [picture] = await media.pick({ kind: 'image', from: 'album', compressed: true })
      if (!picture) return
      await once(async () => {
        // A failed upload goes to noteFailure and leaves no file, so the record isn't touched.
        const file = await upLoadFile(picture, 'admin').catch(noteFailure)
        if (!file) return
        const { avatar } = await memberApi.updateMemberInfo({ avatar: file.path })
        ums.authService.setUser({ avatar })
        toast('修改成功')
      })
    },

    async save(change: { gender: string } | { birthday: string }) {
      try {
        const { gender, birthday } = await memberApi.updateMemberInfo(change)
        // Both values come from the answer, even though change carries just one of them.
        ums.authService.setUser({ gender, birthday })
        toast('修改完成', { ms: 1800 })
      } catch (error) {
        tellFailure(error, '修改失败')
      }
    },
  })
}
