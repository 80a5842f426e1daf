import {fireEvent, render, screen} from '@testing-library/react-native'
import {useState} from 'react'
import type {Answer, QuestionBlock} from '#/core/blocks'
import {AnswerableQuestion} from './AnswerableQuestion'
import {EditableQuestion} from './EditableQuestion'

jest.mock('#/data/backend', () => ({}))

type Fields = Partial<QuestionBlock>

function Answered({fields, first, told}: {fields: Fields; first?: Answer; told?: (answer: Answer) => void}) {
  const [value, setValue] = useState(first)
  const answer = (_: string, next: Answer) => {
    told?.(next)
    setValue(next)
  }
  return <AnswerableQuestion question={{type: 'form_question', ...fields}} value={value} answer={answer} />
}

function Edited({fields, told}: {fields: Fields; told: (question: QuestionBlock) => void}) {
  const [question, setQuestion] = useState<QuestionBlock>({type: 'form_question', ...fields})
  told(question)
  return (
    <EditableQuestion
      question={question}
      change={to => setQuestion(now => ({...now, ...(typeof to === 'function' ? to(now) : to)}))}
    />
  )
}

test.each([
  ['0', true],
  ['abc', true],
  [' ', true],
  ['', false],
  ['12', false],
  ['1.5', false],
])('the number %j is marked as invalid: %s', async (text, isMarked) => {
  await render(<Answered fields={{inputType: 'number'}} first={text} />)
  expect(screen.getByPlaceholderText('Enter a number').props.accessibilityHint).toBe(isMarked ? 'Invalid' : undefined)
})

test('a list contains each option once, with its own input', async () => {
  const told = jest.fn()
  const fields: Fields = {inputType: 'listBuilder', dropdownOptions: ['Apple', 'Pear'], listItemInputName: 'Quantity'}
  await render(<Answered fields={fields} told={told} />)
  await fireEvent.press(screen.getByText('Add'))
  await fireEvent.press(screen.getByText('Pear'))
  await fireEvent.changeText(screen.getByPlaceholderText('Quantity'), '2')
  expect(told).toHaveBeenLastCalledWith([{text: 'Pear', inputValue: '2'}])

  await fireEvent.press(screen.getByText('Add'))
  expect(screen.getAllByText('Pear')).toHaveLength(1)
  await fireEvent.press(screen.getByText('Apple'))
  // Right after the rows have moved, taps are ignored.
  const clock = jest.spyOn(performance, 'now').mockReturnValue(performance.now() + 1000)
  await fireEvent.press(screen.getByLabelText('Remove Pear'))
  expect(told).toHaveBeenLastCalledWith([{text: 'Apple'}])
  clock.mockRestore()
})

test('changing a question’s type turns off prefilled answers and keeps the options', async () => {
  const told = jest.fn()
  const become = async (from: string, to: string) => {
    await fireEvent.press(screen.getByText(from))
    await fireEvent.press(screen.getByText(to))
  }
  await render(<Edited fields={{inputType: 'text', prefillWithUserField: 'email'}} told={told} />)
  await become('Short answer', 'Dropdown')
  expect(told).toHaveBeenLastCalledWith(
    expect.objectContaining({inputType: 'dropdown', prefillWithUserField: null, dropdownOptions: ['']}),
  )
  await fireEvent.changeText(screen.getByPlaceholderText('Enter dropdown option'), 'Apple')
  await become('Dropdown', 'Date')
  await become('Date', 'Dropdown')
  expect(screen.getByPlaceholderText('Enter dropdown option').props.value).toBe('Apple')
})
