import type {AccountToBill} from '#/core/billing'
import {fullName} from '#/core/names'
import type {Child} from '#/core/partnerRecords'
import type {PaymentMethod} from '#/core/paymentRecords'
import type {ListedMember} from '#/core/records'
import {childToBill} from '#/money/childToBill'

/** Payment methods by the processor's customer id. */
type PaymentMethods = Record<string, PaymentMethod | undefined>

export const methodOf = (payer: ListedMember | undefined, methods: PaymentMethods) =>
  methods[payer?.commerce?.stripeCustomerID ?? '']

// The selected accounts, as the invoice composer needs them.

export const memberAccounts = (members: ListedMember[], methods: PaymentMethods): AccountToBill[] =>
  members.map(member => ({
    userID: member.uid,
    name: fullName(member),
    type: 'user',
    defaultPaymentMethod: methodOf(member, methods),
  }))

export type SelectedChild = {child: Child; payer: ListedMember}

export const childAccounts = (children: SelectedChild[], methods: PaymentMethods) =>
  [...children]
    .sort((a, b) => a.child.id - b.child.id)
    .map(({child, payer}) => childToBill(child, payer.uid, methodOf(payer, methods)))
