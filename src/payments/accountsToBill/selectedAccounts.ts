import type {AccountToBill} from '#/core/billing'
import {fullName} from '#/core/names'
import type {Child} from '#/core/partnerRecords'
import type {PaymentMethod} from '#/core/paymentRecords'
import type {ListedMember} from '#/core/records'
import {childToBill} from '#/money/childToBill'

/** Payment methods by the processor's customer id. */
type Methods = Record<string, PaymentMethod | undefined>

export const methodOf = (payer: ListedMember | undefined, methods: Methods) =>
  methods[payer?.commerce?.stripeCustomerID ?? '']

// The selected accounts, as the invoice composer needs them.

export const memberAccounts = (members: ListedMember[], methods: Methods): AccountToBill[] =>
  members.map(member => ({
    userID: member.uid,
    name: fullName(member),
    type: 'user',
    defaultPaymentMethod: methodOf(member, methods),
  }))

export type ChosenChild = {child: Child; payer: ListedMember}

export const childAccounts = (chosen: ChosenChild[], methods: Methods) =>
  [...chosen]
    .sort((a, b) => a.child.id - b.child.id)
    .map(({child, payer}) => childToBill(child, payer.uid, methodOf(payer, methods)))
