import { type AuthError, createErrorPresenter, createUms } from '@/client'
import { appConfig } from '@/config/app'
import { dialog, onAppShow, pages, phone, push, storage } from '@/shell'
import type { UserInfo } from '@/store'
import { hasOwnWords, isQuiet } from './quiet'
import { socialCodes } from './social-codes'
import { saveInKeychain } from './visitor-code'

const loginPage = 'pages/users/login/index'

let memberInfo: (session: { restored: boolean }) => Promise<UserInfo> = async () => ({})

export const ums = createUms<UserInfo>(
  {
    baseUrl: appConfig.baseUrl,
    credentials: { client_id: appConfig.clientId, client_secret: appConfig.clientSecret },
    endpoints: {
      token: 'ums/member/token',
      smsCode: 'ums/member/sms-code',
      register: 'ums/member/register',
      logout: 'ums/user/logout',
      info: 'ums/user/detail',
    },
    refreshBeforeExpiry: 300,
    headers: () => ({
      Platform: phone.os,
      Version: phone.appVersionName,
      VersionCode: phone.versionCode,
    }),
    present: createErrorPresenter({ isQuiet, hasOwnWords }),
    onAuthExpired() {
      const open = pages()
      if (open.length > 1 && open.at(-1)?.route !== loginPage) void push(loginPage)
    },
  },
  {
    loginParams: () => ({ push_client_id: storage.get('push_client_id') }),
    onLoginError: answerLoginError,
    onUserDetailLoaded: () => memberInfo({ restored: true }),
    onSaveVisitorCode: saveInKeychain,
  },
)

/** Two refusals of a login lead on to a page of their own. */
function answerLoginError({ code, originalError }: AuthError): boolean {
  if (code === 'NOT_FOUND_USER') {
    void offerRegistration()
  } else if (code === 'SOCIAL_PROVIDER_NOT_AUTH') {
    const { social_auth_code } = originalError as { social_auth_code?: string }
    void push('pages/users/wechat_bind_phone/index', {
      social_auth_code: socialCodes.handOver(social_auth_code),
    })
  } else {
    return false
  }
  return true
}

async function offerRegistration() {
  const confirmed = await dialog({ content: '用户不存在，请先注册', confirm: '去注册' })
  if (confirmed) await push('pages/users/register/index')
}

/**
 * Takes up the session of an earlier start; to be called once. `askMemberInfo` gives what the user carries besides
 * the account. Without an answer the session stays as it was, and the next time the app shows it is tried again.
 */
export function startSession(askMemberInfo: typeof memberInfo) {
  memberInfo = askMemberInfo
  let isRestored = false
  onAppShow(async () => {
    if (!isRestored) isRestored = !ums.tokenService.exists() || (await ums.authService.restoreSession())
  })
}
