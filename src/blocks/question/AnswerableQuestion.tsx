import dayjs from 'dayjs'
import {memo} from 'react'
import type {Answer, QuestionBlock} from '#/core/blocks'
import {dayAnswer} from '#/core/formAnswers'
import {DatePicker} from '#/ui/DatePicker'
import {Dropdown} from '#/ui/Dropdown'
import {parseDay} from '#/ui/days'
import {InputBox} from '#/ui/InputBox'
import {useToday} from '#/ui/useToday'
import {ListBuilderInput} from './ListBuilderInput'

type Props = {question: QuestionBlock; value?: Answer; onAnswer: (id: string, value: Answer) => void}

/** A question with its input field. The caller stores the answer. */
export const AnswerableQuestion = memo(function AnswerableQuestion({question, value, onAnswer}: Props) {
  const {id = '', inputType, isRequired, dropdownOptions = [], restrictDateInputToPast3Days} = question
  const inputProps = {header: question.question, showAsOptional: !isRequired, flexibleWidth: true}
  const text = typeof value === 'string' ? value : ''
  const setAnswer = (newValue: Answer) => onAnswer(id, newValue)
  const today = useToday()

  switch (inputType) {
    case 'dropdown':
      return <Dropdown {...inputProps} value={text} items={itemsOf(dropdownOptions)} onSelect={setAnswer} />
    case 'listBuilder':
      return (
        <ListBuilderInput
          {...inputProps}
          listItems={Array.isArray(value) ? value : []}
          listItemInputName={question.listItemInputName}
          dropdownOptions={itemsOf(dropdownOptions)}
          placeholder={question.dropdownPlaceholder}
          onUpdateListItems={setAnswer}
        />
      )
    case 'date':
      return (
        <DatePicker
          header={inputProps.header || 'Date'}
          selectedDate={parseDay(text)?.toDate() ?? new Date(today)}
          validRange={restrictDateInputToPast3Days ? pastDays(today) : null}
          onDateChange={day => setAnswer(dayAnswer(day))}
        />
      )
    case 'number':
      return (
        <InputBox
          {...inputProps}
          value={text}
          placeholder="Enter a number"
          keyboardType="numeric"
          // Marks 0 and texts that aren't numbers. The form can be sent anyway.
          isInvalid={text !== '' && !Number(text)}
          onChangeText={setAnswer}
        />
      )
    default:
      return <InputBox {...inputProps} value={text} onChangeText={setAnswer} />
  }
})

const itemsOf = (options: string[]) =>
  [...new Set(options)].filter(text => text.trim()).map(text => ({value: text, text}))

/** Today and the two days before. */
const pastDays = (today: number) => ({startDate: dayjs(today).subtract(2, 'day').toDate(), endDate: new Date(today)})
