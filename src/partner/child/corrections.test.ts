import {compareWithRecord} from './corrections'

const ivy = {id: 501, first_name: 'Ivy', gender: 'F', allergies: 'Peanuts'}

test.each([
  ['no changes', {}, {}, []],
  ['undone changes', {first_name: 'Ivy', grade: ''}, {}, []],
  ['changed texts', {notes: 'Naps', allergies: 'Peanuts, eggs'}, {allergies: 'Peanuts, eggs', notes: 'Naps'}, []],
  ['an emptied field, which keeps its old value there', {allergies: '', grade: '3'}, {grade: '3'}, ['Allergies']],
  ['“other” selected as the gender, with nothing entered yet', {gender: '~OTHER~'}, {}, []],
])('the school service gets only changed fields that aren’t empty: %s', (_, corrections, toSend, keptLabels) => {
  expect(compareWithRecord(ivy, corrections)).toMatchObject({toSend, keptLabels})
})
