import type {ListedMember} from '#/core/records'
import {findBillableMembers} from './findBillableMembers'
import {childAccounts, memberAccounts} from './selectedAccounts'

const member = (uid: string, firstName: string, lastName: string, email?: string): ListedMember => ({
  uid,
  firstName,
  lastName,
  email,
  commerce: {stripeCustomerID: `cus_${uid}`},
})
const jo = member('jo', 'Jo', 'Ann', 'jo@example.org')
const annie = member('annie', 'Annie', 'Smith', 'smith@example.org')
const withoutEmail = member('ann', 'Ann', 'Other')

test.each([
  ['', ['jo', 'annie']],
  ['   ', ['jo', 'annie']],
  ['ANN', ['jo', 'annie']],
  // Spaces are part of the query: only "Jo Ann" contains " ann".
  [' ann', ['jo']],
  ['smith@', ['annie']],
])('searching members for "%s" finds %j', (query, uids) => {
  expect(findBillableMembers([jo, annie, withoutEmail], query).map(({uid}) => uid)).toEqual(uids)
})

test('members are billed in the order of selection, children in the order of their ids', () => {
  const bank = {type: 'us_bank_account'}
  const methods = {cus_jo: bank}
  expect(memberAccounts([jo, annie], methods)).toEqual([
    {userID: 'jo', name: 'Jo Ann', type: 'user', defaultPaymentMethod: bank},
    {userID: 'annie', name: 'Annie Smith', type: 'user', defaultPaymentMethod: undefined},
  ])
  const [ivy, tess] = [
    {id: 9, first_name: 'Ivy', last_name: 'Ann'},
    {id: 10, first_name: 'Tess'},
  ]
  const children = [
    {child: tess, payer: annie},
    {child: ivy, payer: jo},
  ]
  expect(childAccounts(children, methods)).toEqual([
    {userID: 'jo', child: ivy, name: 'Ivy Ann', type: 'child', defaultPaymentMethod: bank},
    {userID: 'annie', child: tess, name: 'Tess', type: 'child', defaultPaymentMethod: undefined},
  ])
})
