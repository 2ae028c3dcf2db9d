/*
 * Keeps the accounts to which partners are paid and decides when one can receive money. A partner
 * has at most one account of each type, held in `accounts` under partner and type. Saving checks
 * the input and replaces the account; one of the flexible type is under review until the agenda
 * opens it, the corporate one is open at once. `payableNumber` is how other areas ask for an
 * account that is open.
 */
import type {
  AccountBinding,
  PartnerAccount,
  WithdrawAccountOption,
} from '../../src/api/records/partner-income.ts'
import { accountStatus, settlementTypes } from '../../src/api/records/settlement.ts'
import { agenda } from '../agenda.ts'
import { refuse } from '../answers.ts'
import type { Studio } from '../core.ts'
import { corporateOption, demoAccounts, flexibleOptions, signedCardNumber } from './data/settlement.ts'
import { partners, type Partner } from './partners.ts'

/** The flexible-work platform opens an account after this many ms. */
export const accountReviewTime = 8000

/** The accounts that partners are paid out to. */
export function settlement(studio: Studio) {
  const { get, post, now } = studio
  const people = studio.use(partners)
  const { at } = studio.use(agenda)
  const accounts = new Map<string, PartnerAccount>()
  const key = (partner: Partner, type: unknown) => `${partner.id} ${type}`

  // Copied, so that the entry in the map is not the object of the demo data, which other studios
  // may share.
  for (const { of, type, account } of demoAccounts) accounts.set(key(people.demo[of], type), { ...account })

  // A city partner gets the flexible option by form, the others the one by signing. The corporate
  // option is offered to all, and `account` is null until one is saved.
  function optionsOf(partner: Partner): WithdrawAccountOption[] {
    const flexible = partner.role === 'city' ? flexibleOptions.byForm : flexibleOptions.bySigning
    return [flexible, corporateOption].map((option) => ({
      ...option,
      account: accounts.get(key(partner, option.account_type)) ?? null,
    }))
  }

  get('crm/partner/withdraw-account/list', ({ member }): WithdrawAccountOption[] =>
    optionsOf(people.of(member)),
  )

  post<AccountBinding>('crm/partner/withdraw-account/save', ({ member, body }) => {
    const partner = people.of(member)
    // Searches the partner's own options, so the configuration meant for another role is refused
    // as unknown.
    const option =
      optionsOf(partner).find(
        ({ account_config_id }) => account_config_id === Number(body.account_config_id),
      ) ?? refuse(400, 'UNKNOWN_ACCOUNT_CONFIG', '该结算方式已停用')
    // Blocks a second save during a review, so the account that the timer opens later is still the
    // one in the map.
    if (option.account?.status === accountStatus.underReview)
      refuse(400, 'UNDER_REVIEW', '账户审核中，请等待')

    // Of who has signed, the platform knows the card already.
    const { account_name, account_bank, phone } = body
    // For an option of sign type 0 a number in the request is ignored.
    const account_number = option.sign_type === 0 ? signedCardNumber : body.account_number
    if (!account_name) refuse(400, 'INVALID_NAME', '请填写账户名称')
    // Takes 8 to 30 digits without spaces; a missing number fails as well.
    if (!/^\d{8,30}$/.test(account_number ?? '')) refuse(400, 'INVALID_NUMBER', '银行账号格式不正确')

    const isReviewed = option.account_type === settlementTypes.flexible
    const status = isReviewed ? accountStatus.underReview : accountStatus.opened
    const account = { status, account_name, account_number, account_bank, phone }
    // Replaces an account that was open before, so a flexible one can't be paid out to until the
    // new review is over.
    accounts.set(key(partner, option.account_type), account)
    // The callback changes the same object that the map holds, so nothing has to be stored again.
    if (isReviewed) at(now() + accountReviewTime, () => (account.status = accountStatus.opened))
    return { success: true }
  })

  return {
    /** The number of the partner's account of a kind, if money can go there. */
    payableNumber(partner: Partner, type: unknown) {
      // Undefined stands both for no account and for one under review; the caller can't tell them
      // apart.
      const account = accounts.get(key(partner, type))
      return account?.status === accountStatus.opened ? account.account_number : undefined
    },
  }
}
