/*
 * Binds a WeChat account to the member's account and releases it again. `change` starts the
 * binding at once, or opens a question if an account is bound; `unbind` carries out the answer.
 * Both run through the same `once` and leave their errors to `tellRefusal`.
 */
import { computed, reactive, ref, type Ref } from 'vue'
import { saysNothing } from '@/api/answers'
import { memberApi, type AccountDetail } from '@/api/MemberApi'
import type { ApiError } from '@/client/errors'
import { appConfig } from '@/config/app'
import { tellRefusal } from '@/hooks/asking/failures'
import { useBusy } from '@/hooks/asking/use-busy'
import { login } from '@/platform/login'
import type { ServiceError } from '@/platform/service'
import { push, toast, usePage } from '@/shell'
import { socialCodes } from '@/ums'

const provider = { provider: 'wechat', identifier: appConfig.wxAppId } as const

/** The WeChat account that logs in to this account. */
export function useWechatBinding(account: Ref<AccountDetail>) {
  // Writing replaces the caller's account with a copy that keeps the other `sns` entries, so
  // whatever watches that ref follows.
  const isBound = computed({
    get: () => Boolean(account.value.sns?.wechat),
    set: (wechat) => (account.value = { ...account.value, sns: { ...account.value.sns, wechat } }),
  })
  const page = usePage()
  const isAuthorising = ref(false)
  /** The member is asked whether to unbind. */
  const isAsking = ref(false)
  const [busy, once] = useBusy()

  async function bind() {
    isAuthorising.value = true
    try {
      const code = await authorise()
      if (!code) return
      await memberApi.socialauth({ ...provider, code })
      isBound.value = true
      toast('绑定成功')
    } catch (error) {
      // Who has left meanwhile is not led on.
      if (page.alive) await offerToMove(error as ApiError)
    } finally {
      isAuthorising.value = false
    }
  }

  async function unbind() {
    // An empty answer is no confirmation: the question stays open and the account bound.
    if (saysNothing(await memberApi.unauth(provider))) return
    isAsking.value = false
    isBound.value = false
    toast('解绑成功')
  }

  return reactive({
    isBound,
    isAuthorising,
    isAsking,
    busy,
    change: () => (isBound.value ? (isAsking.value = true) : once(bind).catch(tellRefusal)),
    unbind: () => once(unbind).catch(tellRefusal),
  })
}

/**
 * Gives undefined after a failure, which has then been told already; `bind` stops there without a
 * request.
 */
async function authorise() {
  try {
    return (await login.authorize('weixin')).code
  } catch (error) {
    toast(`授权失败${(error as ServiceError).code}`)
  }
}

/** Somebody else's account may hold the WeChat account: the member decides whether it moves here. */
async function offerToMove(error: ApiError) {
  // Any other refusal, or one that doesn't name the holder, is thrown on and reaches `tellRefusal`
  // through `change`.
  const { code, social_auth_code, authed_user } = error
  if (code !== 'SOCIAL_PROVIDER_AUTHED' || !authed_user) throw error
  const { name, avatar_url: url } = authed_user as { name: string; avatar_url: string }
  const query = { code: socialCodes.handOver(social_auth_code), name, url }
  await push('/pages/users/user_wechat/index', query)
}
