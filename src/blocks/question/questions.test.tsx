import {fireEvent, render, screen} from '@testing-library/react-native'
import {useState} from 'react'
import type {Answer, QuestionBlock} from '#/core/blocks'
import {BackgroundContext} from '#/ui/background'
import {AnswerableQuestion} from './AnswerableQuestion'
import {EditableQuestion} from './EditableQuestion'
import {QuestionView} from './QuestionView'

jest.mock('#/data/backend', () => ({}))

type Fields = Partial<QuestionBlock>

function AnswerHost({
  fields,
  initialValue,
  onChange,
}: {
  fields: Fields
  initialValue?: Answer
  onChange?: (answer: Answer) => void
}) {
  const [value, setValue] = useState(initialValue)
  const onAnswer = (_: string, newValue: Answer) => {
    onChange?.(newValue)
    setValue(newValue)
  }
  return <AnswerableQuestion question={{type: 'form_question', ...fields}} value={value} onAnswer={onAnswer} />
}

function EditorHost({fields, onChange}: {fields: Fields; onChange: (question: QuestionBlock) => void}) {
  const [question, setQuestion] = useState<QuestionBlock>({type: 'form_question', ...fields})
  onChange(question)
  return (
    <EditableQuestion
      question={question}
      onChange={change =>
        setQuestion(previous => ({...previous, ...(typeof change === 'function' ? change(previous) : change)}))
      }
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
  await render(<AnswerHost fields={{inputType: 'number'}} initialValue={text} />)
  expect(screen.getByPlaceholderText('Enter a number').props.accessibilityHint).toBe(isMarked ? 'Invalid' : undefined)
})

test('in a list question, each option can be added once and has its own text field', async () => {
  const onChange = jest.fn()
  const fields: Fields = {inputType: 'listBuilder', dropdownOptions: ['Apple', 'Pear'], listItemInputName: 'Quantity'}
  await render(<AnswerHost fields={fields} onChange={onChange} />)
  await fireEvent.press(screen.getByText('Add'))
  await fireEvent.press(screen.getByText('Pear'))
  await fireEvent.changeText(screen.getByPlaceholderText('Quantity'), '2')
  expect(onChange).toHaveBeenLastCalledWith([{text: 'Pear', inputValue: '2'}])

  await fireEvent.press(screen.getByText('Add'))
  expect(screen.getAllByText('Pear')).toHaveLength(1)
  await fireEvent.press(screen.getByText('Apple'))
  // Right after the rows have moved, taps are ignored.
  const clock = jest.spyOn(performance, 'now').mockReturnValue(performance.now() + 1000)
  await fireEvent.press(screen.getByLabelText('Remove Pear'))
  expect(onChange).toHaveBeenLastCalledWith([{text: 'Apple'}])
  clock.mockRestore()
})

test('changing a question’s type turns off prefilled answers and keeps the options', async () => {
  const onChange = jest.fn()
  const changeType = async (from: string, to: string) => {
    await fireEvent.press(screen.getByText(from))
    await fireEvent.press(screen.getByText(to))
  }
  await render(<EditorHost fields={{inputType: 'text', prefillWithUserField: 'email'}} onChange={onChange} />)
  await changeType('Short answer', 'Dropdown')
  expect(onChange).toHaveBeenLastCalledWith(
    expect.objectContaining({inputType: 'dropdown', prefillWithUserField: null, dropdownOptions: ['']}),
  )
  await fireEvent.changeText(screen.getByPlaceholderText('Enter dropdown option'), 'Apple')
  await changeType('Dropdown', 'Date')
  await changeType('Date', 'Dropdown')
  expect(screen.getByPlaceholderText('Enter dropdown option').props.value).toBe('Apple')
})

test.each([
  ['white', '#444'],
  ['#102a1e', 'white'],
])('on a screen in %s, the question is rendered in %s', async (background, color) => {
  await render(
    <BackgroundContext value={background}>
      <QuestionView item={{type: 'form_question', question: 'Size', isRequired: true}} />
    </BackgroundContext>,
  )
  expect(screen.getByText('Size')).toHaveStyle({color})
})
