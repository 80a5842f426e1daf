import {correctionsOf} from './corrections'

const ivy = {id: 501, first_name: 'Ivy', gender: 'F', allergies: 'Peanuts'}

test.each([
  ['nothing', {}, {}, []],
  ['typed and taken back', {first_name: 'Ivy', grade: ''}, {}, []],
  ['another word', {notes: 'Naps', allergies: 'Peanuts, eggs'}, {allergies: 'Peanuts, eggs', notes: 'Naps'}, []],
  ['an emptied field', {allergies: '', grade: '3'}, {grade: '3'}, ['Allergies']],
  ['another gender, not written yet', {gender: '~OTHER~'}, {}, []],
])('of %s, the school gets what is new and not empty', (_, typed, sent, kept) => {
  expect(correctionsOf(ivy, typed)).toMatchObject({sent, kept})
})
