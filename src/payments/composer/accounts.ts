import {wfFullName} from '#/core/names'
import type {AccountToBill} from '#/core/routes'
import type {Payers} from './usePayers'

export const accountName = ({name, child}: AccountToBill) => (child && wfFullName(child)) || name

export const hasMethod = ({userID}: AccountToBill, payers: Payers) => payers[userID]?.hasDefaultPaymentMethod === true

/** The same, of members whom the app still knows. */
export const isReadyToPay = (account: AccountToBill, payers: Payers) =>
  Boolean(payers[account.userID]?.user) && hasMethod(account, payers)

const paysByBank = ({defaultPaymentMethod}: AccountToBill) => defaultPaymentMethod?.type === 'us_bank_account'

export const bankPayers = (accounts: AccountToBill[]) => ({
  allPayByBank: accounts.every(paysByBank),
  nonePayByBank: !accounts.some(paysByBank),
})
