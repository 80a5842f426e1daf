import type {Answer, Answers, QuestionBlock} from '#/core/blocks'
import type {FormAnswers} from '#/core/records'

/** The answered questions, in the order of the form. A list that was emptied again counts as answered. */
const answered = (questions: QuestionBlock[], answers: Answers) =>
  questions.flatMap(question => {
    const answer = question.id && answers[question.id]
    return answer ? [{question, answer}] : []
  })

/** The answers that are stored to prefill the form next time. */
export const answersToSave = (questions: QuestionBlock[], answers: Answers): Answers =>
  Object.fromEntries(
    answered(questions, answers)
      .filter(({question}) => question.prefillWithSavedFormAnswers)
      .map(({question, answer}) => [question.id, answer]),
  )

/** The answers for the app's admins. These include questions whose answer was cleared again. */
export const answersToPost = (questions: QuestionBlock[], answers: Answers): FormAnswers =>
  Object.fromEntries(
    Object.entries(answers).flatMap(([id, answer]) => {
      const asked = questions.find(question => question.id === id)
      if (!asked || answer === undefined) return []
      const {inputType, question, listItemInputName} = asked
      return [[id, {answer, question: {inputType, question, ...(listItemInputName && {listItemInputName})}}]]
    }),
  )

/** The answers for an external form: field ids and values, in the same order. */
export function answersToCopy(questions: QuestionBlock[], answers: Answers) {
  const copied = answered(questions, answers).filter(({question}) => question.googleFormFieldID)
  return {
    fieldIDs: copied.map(({question}) => question.googleFormFieldID ?? ''),
    values: copied.map(({question, answer}) => inOneText(answer, question.listItemInputName)),
  }
}

/** Formats a list as text, such as "Apple — Quantity: 2, Pear". */
const inOneText = (answer: Answer, inputName = '') =>
  typeof answer === 'string'
    ? answer
    : answer.map(({text, inputValue}) => (inputValue ? `${text} — ${inputName}: ${inputValue}` : text)).join(', ')
