import { handOver } from '@/shell'
import { showLayer } from './layers/layer'
import { needWechat } from './other-app'
import { service, ServiceError } from './service'

export type LoginProvider = 'weixin' | 'apple'

export interface Login {
  /** The provider's one-time code for the server. Nothing else of the account comes along. */
  authorize(provider: LoginProvider): Promise<{ code?: string }>
  /** So that the next `authorize` asks for the account again. */
  signOut(provider: 'apple'): Promise<void>
}

/** The accounts to choose from. The local server takes an account's own name as its code. */
const accounts = {
  weixin: [
    { code: 'wechat-plain', name: '林小满', note: '已绑定会员' },
    { code: 'wechat-new', name: '清晨的鱼', note: '还没有绑定手机号' },
    { code: 'wechat-other', name: '阿禾', note: '还没有绑定手机号' },
  ],
  apple: [{ code: 'apple-new', name: '我的 Apple 账户', note: '第一次登录需要绑定手机号' }],
}

export const login = service<Login>({
  async authorize(provider) {
    if (provider === 'weixin') needWechat()
    const code = await handOver(() =>
      showLayer<string>(() => import('./stand-ins/AccountChooser.vue'), {
        provider,
        accounts: accounts[provider],
      }),
    )
    // WeChat's own code for a login that was cancelled.
    if (!code) throw new ServiceError(-2, '授权已取消')
    return { code }
  },
  async signOut() {
    // The chooser asks each time.
  },
})
