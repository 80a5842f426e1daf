import {iconIDs} from '#/core/icons'
import {InputBox} from '#/ui/InputBox'
import {type SignUpAnswers, type SignUpQuestion, validatePhone, validateYear} from './credentials'

export type InputFieldOptions = SignUpAnswers & {
  nameFieldIcon?: string
  setName: (name: string) => void
  setYear: (year: string) => void
  setCustomInputFieldsValues: (answers: SignUpAnswers['customInputFieldsValues']) => void
}

type Props = InputFieldOptions & {
  /** Moves the focus to the field below the sign-up fields. */
  onLeave: () => void
}

/** Fields for the name and for the questions that the app asks new members. */
export function SignUpFields({nameFieldIcon, name, setName, onLeave, ...questionProps}: Props) {
  const hasQuestions = questionProps.customFieldsArray.length > 0
  return (
    <>
      <InputBox
        placeholder="Your Full Name"
        icon={nameFieldIcon}
        autoCapitalize="words"
        autoComplete="name"
        value={name}
        onChangeText={setName}
        isValid={name !== ''}
        returnKeyType={hasQuestions ? 'done' : 'next'}
        onSubmitEditing={hasQuestions ? undefined : onLeave}
      />
      {questionProps.customFieldsArray.map(question => (
        <Question key={question.key} {...questionProps} question={question} onLeave={onLeave} />
      ))}
    </>
  )
}

type QuestionProps = Omit<Props, 'name' | 'setName'> & {question: SignUpQuestion}

function Question({question, year, setYear, classYearRequired, onLeave, ...answers}: QuestionProps) {
  const {key, title = '', required, icon} = question
  const answer = answers.customInputFieldsValues[key] ?? ''
  const setAnswer = (text: string) =>
    answers.setCustomInputFieldsValues({...answers.customInputFieldsValues, [key]: text})

  if (key === 'year') {
    return (
      <InputBox
        placeholder={classYearRequired ? title : `${title} (optional)`}
        icon={icon || iconIDs['calendar-account-outline']}
        keyboardType="numeric"
        maxLength={4}
        value={year}
        onChangeText={setYear}
        {...validateYear(year)}
        returnKeyType="next"
        onSubmitEditing={onLeave}
      />
    )
  }
  if (key === 'phoneNumber') {
    return (
      <InputBox
        placeholder={required ? title : `${title} (optional)`}
        icon={icon || iconIDs.phone}
        keyboardType="phone-pad"
        value={answer}
        onChangeText={setAnswer}
        {...validatePhone(answer)}
        // Removes separators from an invalid number, since its digits are easier to check without them.
        onBlur={() => {
          if (!validatePhone(answer).isValid) setAnswer(answer.replace(/[\s()-]/g, ''))
        }}
      />
    )
  }
  return (
    <InputBox
      placeholder={title}
      icon={icon || iconIDs['help-circle-outline']}
      value={answer}
      onChangeText={setAnswer}
      isValid={answer !== ''}
    />
  )
}
