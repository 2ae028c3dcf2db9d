/*
 * Holds the ways in which partners can be paid out, and the accounts that demo partners start
 * with. An option describes a way, with its review time and remark; an account belongs to a role
 * and is tied to a way by its type.
 */
import type { PartnerAccount, WithdrawAccountOption } from '../../../src/api/records/partner-income.ts'
import { settlementTypes, type SettlementAccountType } from '../../../src/api/records/settlement.ts'

const { flexible, corporate } = settlementTypes

export const corporateOption: WithdrawAccountOption = {
  account_type: corporate,
  account_config_id: 1,
  status: 1,
  review_duration: 5,
  account_remark: '需提供「服务费类」电子发票，由平台全额打款',
}

/**
 * What both platforms have in common. It lacks the account_config_id, which each option adds for
 * itself, so it is no complete option alone.
 */
const flexibleOption = {
  account_type: flexible,
  status: 1,
  platform_status: 1,
  review_duration: 3,
  account_remark: '无需提供发票，由灵工平台打款，并从中扣除 6% 的服务费',
}

/** One platform has its people sign first, the other takes a form. */
export const flexibleOptions = {
  bySigning: {
    ...flexibleOption,
    account_config_id: 2,
    platform_id: 1,
    sign_type: 0,
    qrcode_url: 'oss://qrcode/signing.png',
  },
  byForm: { ...flexibleOption, account_config_id: 3, platform_id: 2, sign_type: 1 },
} satisfies Record<string, WithdrawAccountOption>

export const signedCardNumber = '6200000000002468'

/**
 * Shared by the corporate accounts below, which add only a name and a number.
 */
const company = { status: 1, account_bank: '示例银行上海静安支行' }

/** The counsellor has none yet. */
export const demoAccounts: {
  /**
   * Roles rather than partners, and one role may appear once for each type. The account's status
   * differs: the city's refused one carries a remark, the coach's has nothing but its status.
   */
  of: 'city' | 'mentor' | 'coach'
  type: SettlementAccountType
  account: PartnerAccount
}[] = [
  {
    of: 'city',
    type: corporate,
    account: { ...company, account_name: '上海晚舟健康咨询有限公司', account_number: '6200000000008866' },
  },
  { of: 'city', type: flexible, account: { status: -1, remark: '<p>身份证号与银行卡的持卡人不一致。</p>' } },
  {
    of: 'mentor',
    type: corporate,
    account: { ...company, account_name: '上海清和文化工作室', account_number: '6200000000005173' },
  },
  {
    of: 'mentor',
    type: flexible,
    account: { status: 1, account_name: '沈清和', account_number: '6200000000000921', phone: '13800000006' },
  },
  { of: 'coach', type: flexible, account: { status: -2 } },
]
