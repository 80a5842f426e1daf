import type {AccountToBill} from '#/core/billing'
import type {Payers} from './usePayers'

export const hasMethod = ({userID}: AccountToBill, payers: Payers) => payers[userID]?.hasDefaultPaymentMethod === true

/** Whoever has left the app doesn't count, whatever the processor still knows of them. */
export const isReadyToPay = (account: AccountToBill, payers: Payers) =>
  Boolean(payers[account.userID]?.user) && hasMethod(account, payers)

const paysByBank = ({defaultPaymentMethod}: AccountToBill) => defaultPaymentMethod?.type === 'us_bank_account'

export const bankPayers = (accounts: AccountToBill[]) => ({
  allPayByBank: accounts.every(paysByBank),
  nonePayByBank: !accounts.some(paysByBank),
})
