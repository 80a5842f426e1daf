import type {Answers, QuestionBlock} from './blocks'
import {isAnswerMissing, withPrefills, withUniqueQuestionIDs} from './formAnswers'

const list = [{text: 'Pear'}]
const prefilled = {prefillWithSavedFormAnswers: true}
const dropdown = {...prefilled, inputType: 'dropdown'} as const
const listBuilder = {...prefilled, id: 'list', inputType: 'listBuilder'} as const
const defaults = {member: {firstName: 'Nora', lastName: 'Whitfield'}, saved: {q: 'window seat', list}, today: 'today'}

test.each<[string, Partial<QuestionBlock>, Answers[string], Answers[string]]>([
  ['a date is today, not the saved answer', {inputType: 'date', prefillWithSavedFormAnswers: true}, undefined, 'today'],
  [
    'the saved answer takes precedence over the profile',
    {prefillWithSavedFormAnswers: true, prefillWithUserField: 'firstName'},
    undefined,
    'window seat',
  ],
  ['a cleared answer stays empty', {prefillWithUserField: 'firstName'}, '', ''],
  ['the full name', {prefillWithUserField: 'fullName'}, undefined, 'Nora Whitfield'],
  ['an entered answer stays', {prefillWithUserField: 'firstName'}, 'Ada', 'Ada'],
  ['a profile field without a value gives nothing', {prefillWithUserField: 'email'}, undefined, undefined],
  ['a saved list', {...listBuilder, dropdownOptions: ['Apple', 'Pear']}, undefined, list],
  ['an emptied list stays empty', {...listBuilder, dropdownOptions: ['Pear']}, [], []],
  ['a text question ignores a saved list', {...listBuilder, inputType: 'text'}, undefined, undefined],
  [
    'a saved option that is still offered',
    {...dropdown, dropdownOptions: ['aisle', 'window seat']},
    undefined,
    'window seat',
  ],
  ['a saved option that was removed from the form', {...dropdown, dropdownOptions: ['aisle']}, undefined, undefined],
  [
    'saved list items that were removed from the form',
    {...listBuilder, dropdownOptions: ['Apple']},
    undefined,
    undefined,
  ],
])('prefilling a form question: %s', (_, fields, answer, expected) => {
  const question: QuestionBlock = {type: 'form_question', id: 'q', ...fields}
  const id = question.id ?? ''
  expect(withPrefills({[id]: answer}, [question], defaults)[id]).toEqual(expected)
})

test.each<[Answers[string], boolean]>([
  [undefined, true],
  ['', true],
  ['  ', true],
  ['0', false],
  [[], false],
])('a required question with the answer %j is unanswered: %s', (answer, expected) => {
  expect(isAnswerMissing([{type: 'form_question', id: 'q', isRequired: true}], {q: answer})).toBe(expected)
  expect(isAnswerMissing([{type: 'form_question', id: 'q'}], {q: answer})).toBe(false)
})

test('duplicate question ids become unique, and the first question keeps its id', () => {
  const questionWithID = (id: string) => ({type: 'form_question', id})
  const blocks = [
    questionWithID('a'),
    {type: 'text'},
    questionWithID('a'),
    questionWithID('a-2'),
    questionWithID('b'),
    questionWithID('a'),
  ]
  expect(withUniqueQuestionIDs(blocks).map(block => ('id' in block ? block.id : null))).toEqual([
    'a',
    null,
    'a-3',
    'a-2',
    'b',
    'a-4',
  ])
})
