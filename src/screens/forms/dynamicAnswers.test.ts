import {type DynamicAnswer, isComplete, placesFor, prefilledAnswer} from './dynamicAnswers'

const member = {firstName: 'Nora', type: 'parent'}

test.each<[string | undefined, DynamicAnswer, DynamicAnswer]>([
  ['firstName', 'Nora', ''],
  ['userType', 'parent', ''],
  ['schoolID', null, ''],
  ['userID', 'nora', 'nora'],
  ['Maple Hollow School', 'Maple Hollow School', 'Maple Hollow School'],
  [undefined, undefined, undefined],
])('`autoPopulate` %s prefills %j, or %j if there is no member record', (autoPopulate, withRecord, without) => {
  expect(prefilledAnswer({text: '', autoPopulate}, member, 'nora')).toBe(withRecord)
  expect(prefilledAnswer({text: '', autoPopulate}, null, 'nora')).toBe(without)
})

test.each<[DynamicAnswer, boolean]>([
  ['Tea', true],
  // Prefilled from the member's record, which has no value. The question is hidden, so the member can't answer it.
  [null, true],
  ['', false],
  // "Other" is selected, but no text is entered.
  ['~OTHER~', false],
  [undefined, false],
])('a required question with the answer %j is complete: %s', (answer, expected) => {
  expect(isComplete([{text: '', required: true, hidden: true}], [answer])).toBe(expected)
  expect(isComplete([{text: ''}], [answer])).toBe(true)
})

test('choices show how many places are left, full ones are omitted, and the member’s own choice is found', () => {
  const choices = [
    {name: '8 am', maxUsers: 1, users: '["nora"]'},
    {name: '9 am', maxUsers: 2, users: '["dan"]'},
    {name: '10 am', maxUsers: 0, users: '["nora"]'},
    {name: '11 am'},
  ]
  expect(placesFor('nora', choices)).toEqual({
    available: [
      {value: '9 am', text: '9 am (1 spots left)'},
      {value: '10 am', text: '10 am'},
      {value: '11 am', text: '11 am'},
    ],
    current: '10 am',
  })
  expect(placesFor('dan', choices.slice(0, 1)).current).toBeUndefined()
})
