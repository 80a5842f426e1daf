import {wfFullName} from '#/core/names'
import type {AccountToBill} from '#/core/routes'
import type {Payers} from './usePayers'

export const accountName = ({name, child}: AccountToBill) => (child && wfFullName(child)) || name

export const hasMethod = ({userID}: AccountToBill, payers: Payers) => payers[userID]?.hasDefaultPaymentMethod === true

const paysByBank = ({defaultPaymentMethod}: AccountToBill) => defaultPaymentMethod?.type === 'us_bank_account'

export const bankPayers = (accounts: AccountToBill[]) => ({
  allPayByBank: accounts.every(paysByBank),
  nonePayByBank: !accounts.some(paysByBank),
})
