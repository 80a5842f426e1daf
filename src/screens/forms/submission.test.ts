import type {Answers, QuestionBlock} from '#/core/blocks'
import {answersForGoogleForm, answersForNextPrefill, answersToSend} from './submission'

const question = (id: string, fields: Partial<QuestionBlock> = {}): QuestionBlock => ({
  type: 'form_question',
  id,
  question: `${id}?`,
  inputType: 'text',
  ...fields,
})
const savedAndCopied = {prefillWithSavedFormAnswers: true, googleFormFieldID: 7}
const questions = [
  question('name', savedAndCopied),
  question('cleared', savedAndCopied),
  question('fruit', {inputType: 'listBuilder', listItemInputName: 'Quantity', googleFormFieldID: '8'}),
  question('emptied', {...savedAndCopied, inputType: 'listBuilder'}),
  question('untouched', savedAndCopied),
  question('plain'),
]
const fruit = [{text: 'Apple', inputValue: '2'}, {text: 'Pear'}]
const answers: Answers = {plain: 'x', name: 'Nora', cleared: '', fruit, emptied: [], removed: 'of an older form'}

test('saves answers to prefill the form, posts all changed answers, and copies some to a Google form', () => {
  expect(answersForNextPrefill(questions, answers)).toEqual({name: 'Nora', emptied: []})
  expect(answersToSend(questions, answers)).toEqual({
    name: {answer: 'Nora', question: {inputType: 'text', question: 'name?'}},
    cleared: {answer: '', question: {inputType: 'text', question: 'cleared?'}},
    fruit: {answer: fruit, question: {inputType: 'listBuilder', question: 'fruit?', listItemInputName: 'Quantity'}},
    emptied: {answer: [], question: {inputType: 'listBuilder', question: 'emptied?'}},
    plain: {answer: 'x', question: {inputType: 'text', question: 'plain?'}},
  })
  expect(answersForGoogleForm(questions, answers)).toEqual({
    fieldIDs: [7, '8', 7],
    values: ['Nora', 'Apple — Quantity: 2, Pear', ''],
  })
})
