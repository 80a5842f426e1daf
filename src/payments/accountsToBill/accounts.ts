import {fullName, wfFullName} from '#/core/names'
import type {Child} from '#/core/partnerRecords'
import type {PaymentMethod} from '#/core/paymentRecords'
import type {ListedMember} from '#/core/records'
import type {AccountToBill} from '#/core/routes'
import {plainLetters} from '#/core/text'

/** By the processor's customer id. */
export type Methods = Record<string, PaymentMethod | undefined>

export const methodOf = (payer: ListedMember | undefined, methods: Methods) =>
  methods[payer?.commerce?.stripeCustomerID ?? '']

/** A blank counts, but one alone finds everybody. */
export function findMembers(members: ListedMember[], query: string) {
  const wanted = query.trim() && plainLetters(query)
  return members.filter(
    ({firstName = '', lastName = '', email}) =>
      email && [`${firstName} ${lastName}`, email].some(text => plainLetters(text).includes(wanted)),
  )
}

export type ChosenChild = {child: Child; payer: ListedMember}

export const memberAccounts = (members: ListedMember[], methods: Methods): AccountToBill[] =>
  members.map(member => ({
    userID: member.uid,
    name: fullName(member),
    type: 'user',
    defaultPaymentMethod: methodOf(member, methods),
  }))

export const childAccounts = (chosen: ChosenChild[], methods: Methods): AccountToBill[] =>
  [...chosen]
    .sort((a, b) => a.child.id - b.child.id)
    .map(({child, payer}) => ({
      userID: payer.uid,
      child,
      name: wfFullName(child),
      type: 'child',
      defaultPaymentMethod: methodOf(payer, methods),
    }))
