import type {AccountToBill} from '#/core/billing'
import type {Payers} from './usePayers'

export const hasPaymentMethod = ({userID}: AccountToBill, payers: Payers) =>
  payers[userID]?.hasDefaultPaymentMethod === true

/**
 * Whether the payer has a payment method. Members who have left the app don't count, even if the processor still has
 * their payment method.
 */
export const hasMemberWithPaymentMethod = (account: AccountToBill, payers: Payers) =>
  Boolean(payers[account.userID]?.user) && hasPaymentMethod(account, payers)

const paysByBank = ({defaultPaymentMethod}: AccountToBill) => defaultPaymentMethod?.type === 'us_bank_account'

export const summarizeBankPayers = (accounts: AccountToBill[]) => ({
  allPayByBank: accounts.every(paysByBank),
  nonePayByBank: !accounts.some(paysByBank),
})
