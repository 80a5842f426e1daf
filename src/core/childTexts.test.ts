import {exitReasonText, genderOf, householdIncomeText, longDate, rolesText} from './childTexts'

test('codes and dates of the school service become text, and unknown codes are kept or left out', () => {
  expect([longDate('2024-03-05'), longDate('')]).toEqual(['March 5, 2024', 'N/A'])
  expect([genderOf('X').text, genderOf('Q').text]).toEqual(['Nonbinary', 'Q'])
  expect([householdIncomeText('medium'), householdIncomeText('varies')]).toEqual(['Medium', 'varies'])
  expect(rolesText(['parent', 'gardener', 'billing_manager'])).toBe('Parent, Billing Manager')
  expect([exitReasonText('expense'), exitReasonText(), exitReasonText('lost')]).toEqual([
    'Expense',
    'None of the above',
    undefined,
  ])
})
