/** The terms of an instalment contract, numbered. */
export function installmentRules(plan: { periods: number; hasDeposit: boolean; isCounted: boolean }) {
  const { periods, hasDeposit, isCounted } = plan
  const rules = [
    `本卡分为${periods}期分期付款，权益也分为${periods}期会在您每次续期后充值到您的卡内；`,
    hasDeposit
      ? '签约时需支付第一期费用及履约金，支付完成则签约成功，并将第一期的权益充值到您的卡内，分期完成后履约金全额退回，如中途因个人原因未完成分期，则履约金不退；'
      : '签约时需支付第一期费用，支付完成则签约成功，并将第一期的权益充值到您的卡内；',
    ...(isCounted ? ['每期到期后如果有剩余次数可在续期后继续使用，如未续期则到期后自动作废；'] : []),
    '每期到期后超过3天没有续期则视为放弃续期，系统将自动解约。',
  ]
  // Numbered only after the optional rule is in or out, which leaves no gap: the rule about three
  // days is 4 for a counted card, otherwise 3.
  return rules.map((rule, index) => `${index + 1}. ${rule}`)
}
