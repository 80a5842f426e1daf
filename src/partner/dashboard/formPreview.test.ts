import {formPreview} from './formPreview'

const form = {
  id: 1,
  created_at: '2025-12-05T10:00:00',
  formTemplate: {
    name: 'Creek Walk',
    widgets: [
      {title: "Child's Name", type: 'ChildName'},
      {title: 'Colours', type: 'CheckBoxGroup'},
      {title: 'Anything else?'},
      {title: 'Added later'},
      {title: 'Seen by', staff_only: true},
    ],
  },
  fields: {"Child's Name.first": 'Ivy', Colours: ['Red', 'Blue'], 'Anything else?': '', 'Seen by': 'Priya'},
}
const created = 'This form was created for Ivy on Dec 5, 2025.'

test.each([
  [
    'submitted',
    form,
    [
      `${created} Here are the responses that were submitted:`,
      ...["• Child's Name: | Ivy ", '• Colours: | Red, Blue', '• Anything else?: | Not filled'],
    ],
  ],
  [
    'incomplete',
    form,
    [
      `${created} It includes the following questions:`,
      ...["• Child's Name", '• Colours', '• Anything else?', '• Added later'],
    ],
  ],
  ['archived', {id: 2, created_at: form.created_at}, [created]],
])('the preview of a form that is %s contains only the questions for the family', (state, shown, expected) => {
  const {opening, entries} = formPreview({...shown, state}, 'Ivy')
  expect([opening, ...entries.map(entry => Object.values(entry).join(' | '))]).toEqual(expected)
})
