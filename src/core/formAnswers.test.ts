import type {Answers, QuestionBlock} from './blocks'
import {misses, withPrefills} from './formAnswers'

const list = [{text: 'Pear'}]
const known = {member: {firstName: 'Nora'}, saved: {q: 'window seat', list}, today: 'today'}

test.each<[string, Partial<QuestionBlock>, Answers[string], Answers[string]]>([
  ['a date is today, whatever was saved', {inputType: 'date', prefillWithSavedFormAnswers: true}, undefined, 'today'],
  [
    'the last answer comes before the own name',
    {prefillWithSavedFormAnswers: true, prefillWithUserField: 'firstName'},
    undefined,
    'window seat',
  ],
  ['a cleared answer refills', {prefillWithUserField: 'firstName'}, '', 'Nora'],
  ['what was typed stays', {prefillWithUserField: 'firstName'}, 'Ada', 'Ada'],
  ['an unknown field gives nothing', {prefillWithUserField: 'email'}, undefined, undefined],
  ['a saved list', {id: 'list', inputType: 'listBuilder', prefillWithSavedFormAnswers: true}, undefined, list],
  ['an emptied list stays empty', {id: 'list', inputType: 'listBuilder', prefillWithSavedFormAnswers: true}, [], []],
  ['a list is no text', {id: 'list', inputType: 'text', prefillWithSavedFormAnswers: true}, undefined, undefined],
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
