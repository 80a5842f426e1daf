import type {Answer, Answers, QuestionBlock} from '#/core/blocks'
import type {FormAnswers} from '#/core/records'

/** The answered questions, in the form's order. A list that was emptied again counts as answered. */
const answered = (questions: QuestionBlock[], answers: Answers) =>
  questions.flatMap(question => {
    const answer = question.id && answers[question.id]
    return answer ? [{question, answer}] : []
  })

/** What the member's record keeps for their next visit. */
export const answersToSave = (questions: QuestionBlock[], answers: Answers): Answers =>
  Object.fromEntries(
    answered(questions, answers)
      .filter(({question}) => question.prefillWithSavedFormAnswers)
      .map(({question, answer}) => [question.id, answer]),
  )

/** What the app's admins get: every question that was touched, also when it was cleared again. */
export const answersToPost = (questions: QuestionBlock[], answers: Answers): FormAnswers =>
  Object.fromEntries(
    Object.entries(answers).flatMap(([id, answer]) => {
      const asked = questions.find(question => question.id === id)
      if (!asked || answer === undefined) return []
      const {inputType, question, listItemInputName} = asked
      return [[id, {answer, question: {inputType, question, ...(listItemInputName && {listItemInputName})}}]]
    }),
  )

/** What goes to an outside form: by position, each field with its answer. */
export function answersToCopy(questions: QuestionBlock[], answers: Answers) {
  const copied = answered(questions, answers).filter(({question}) => question.googleFormFieldID)
  return {
    fieldIDs: copied.map(({question}) => question.googleFormFieldID ?? ''),
    values: copied.map(({question, answer}) => inOneText(answer, question.listItemInputName)),
  }
}

/** "Apple — Quantity: 2, Pear" */
const inOneText = (answer: Answer, inputName = '') =>
  typeof answer === 'string'
    ? answer
    : answer.map(({text, inputValue}) => (inputValue ? `${text} — ${inputName}: ${inputValue}` : text)).join(', ')
