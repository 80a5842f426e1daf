import type {Answers, QuestionBlock} from './blocks'
import {misses, withOwnIDs, withPrefills} from './formAnswers'

const list = [{text: 'Pear'}]
const isKept = {prefillWithSavedFormAnswers: true}
const dropdown = {...isKept, inputType: 'dropdown'} as const
const listBuilder = {...isKept, id: 'list', inputType: 'listBuilder'} as const
const known = {member: {firstName: 'Nora', lastName: 'Whitfield'}, saved: {q: 'window seat', list}, today: 'today'}

test.each<[string, Partial<QuestionBlock>, Answers[string], Answers[string]]>([
  ['a date is today, whatever was saved', {inputType: 'date', prefillWithSavedFormAnswers: true}, undefined, 'today'],
  [
    'the last answer comes before the own name',
    {prefillWithSavedFormAnswers: true, prefillWithUserField: 'firstName'},
    undefined,
    'window seat',
  ],
  ['a cleared answer stays empty', {prefillWithUserField: 'firstName'}, '', ''],
  ['the whole name', {prefillWithUserField: 'fullName'}, undefined, 'Nora Whitfield'],
  ['what was typed stays', {prefillWithUserField: 'firstName'}, 'Ada', 'Ada'],
  ['an unknown field gives nothing', {prefillWithUserField: 'email'}, undefined, undefined],
  ['a saved list', {...listBuilder, dropdownOptions: ['Apple', 'Pear']}, undefined, list],
  ['an emptied list stays empty', {...listBuilder, dropdownOptions: ['Pear']}, [], []],
  ['a list is no text', {...listBuilder, inputType: 'text'}, undefined, undefined],
  [
    'a choice that is still offered',
    {...dropdown, dropdownOptions: ['aisle', 'window seat']},
    undefined,
    'window seat',
  ],
  ['one that was taken off the form', {...dropdown, dropdownOptions: ['aisle']}, undefined, undefined],
  ['items that were taken off the form', {...listBuilder, dropdownOptions: ['Apple']}, undefined, undefined],
])('%s', (_, fields, given, expected) => {
  const question: QuestionBlock = {type: 'form_question', id: 'q', ...fields}
  const id = question.id ?? ''
  expect(withPrefills({[id]: given}, [question], known)[id]).toEqual(expected)
})

test.each<[Answers[string], boolean]>([
  [undefined, true],
  ['', true],
  ['  ', true],
  ['0', false],
  [[], false],
])('a required question with %j is still to be answered: %s', (answer, expected) => {
  expect(misses([{type: 'form_question', id: 'q', isRequired: true}], {q: answer})).toBe(expected)
  expect(misses([{type: 'form_question', id: 'q'}], {q: answer})).toBe(false)
})

test('two questions that were stored with one id have one each, and the first keeps its answers', () => {
  const ask = (id: string) => ({type: 'form_question', id})
  const blocks = [ask('a'), {type: 'text'}, ask('a'), ask('a-2'), ask('b'), ask('a')]
  expect(withOwnIDs(blocks).map(block => ('id' in block ? block.id : null))).toEqual([
    'a',
    null,
    'a-3',
    'a-2',
    'b',
    'a-4',
  ])
})
