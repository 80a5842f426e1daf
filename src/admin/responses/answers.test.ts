import {answerLines, type FormWithResponses, searchResponses} from './answers'

const question = {question: 'Who is coming?', inputType: 'text'}
const list = {question: 'What do you bring?', inputType: 'listBuilder', listItemInputName: 'Quantity'}
const brought = {question: list, answer: [{text: 'Apples', inputValue: '4'}, {text: 'Bread'}]}

const forms: FormWithResponses[] = [
  {
    id: 'fair',
    title: 'Harvest fair',
    responses: [
      {key: '1', timestamp: '2027-03-04T12:00:00Z', answers: {a: {question, answer: 'Nora'}, b: brought}},
      {key: '2', timestamp: '2027-03-05T12:00:00Z', answers: {a: {question, answer: 'Theo'}}},
    ],
  },
  {id: 'gone', title: '', responses: [{key: '3'}]},
]

test('a list answer has a line for each item, with its additional input', () => {
  expect(answerLines(brought)).toEqual(['• Apples — Quantity: 4', '• Bread'])
  expect(answerLines({question, answer: 'Nora'})).toEqual(['Nora'])
  expect(answerLines({answer: 'Nora'})).toEqual(['Nora'])
})

test.each<[string, [string, string[]][]]>([
  [
    '  ',
    [
      ['fair', ['1', '2']],
      ['gone', ['3']],
    ],
  ],
  ['HARVEST', [['fair', ['1', '2']]]],
  ['quantity: 4', [['fair', ['1']]]],
  ['coming?: theo', [['fair', ['2']]]],
  ['theo ', []],
])('a search for "%s" finds %j', (query, expected) => {
  expect(searchResponses(forms, query).map(({id, responses}) => [id, responses.map(({key}) => key)])).toEqual(expected)
})
