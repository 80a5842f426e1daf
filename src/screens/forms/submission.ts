import type {Answer, Answers, QuestionBlock} from '#/core/blocks'
import type {FormAnswers} from '#/core/records'

/**
 * The questions that have an answer, in the order of the form. An empty list is an answer: the member has removed its
 * items.
 */
const answeredQuestions = (questions: QuestionBlock[], answers: Answers) =>
  questions.flatMap(question => {
    const answer = question.id && answers[question.id]
    return answer ? [{question, answer}] : []
  })

/** The answers that are stored to prefill the form next time. */
export const answersForNextPrefill = (questions: QuestionBlock[], answers: Answers): Answers =>
  Object.fromEntries(
    answeredQuestions(questions, answers)
      .filter(({question}) => question.prefillWithSavedFormAnswers)
      .map(({question, answer}) => [question.id, answer]),
  )

/** The answers for the app's admins. Answers that were cleared again are included as empty texts or lists. */
export const answersToSend = (questions: QuestionBlock[], answers: Answers): FormAnswers =>
  Object.fromEntries(
    Object.entries(answers).flatMap(([id, answer]) => {
      const questionBlock = questions.find(question => question.id === id)
      if (!questionBlock || answer === undefined) return []
      const {inputType, question, listItemInputName} = questionBlock
      return [[id, {answer, question: {inputType, question, ...(listItemInputName && {listItemInputName})}}]]
    }),
  )

/** The answers for an external form: the ids of its fields, and their values in the same order. */
export function answersForGoogleForm(questions: QuestionBlock[], answers: Answers) {
  const copiedQuestions = answeredQuestions(questions, answers).filter(({question}) => question.googleFormFieldID)
  return {
    fieldIDs: copiedQuestions.map(({question}) => question.googleFormFieldID ?? ''),
    values: copiedQuestions.map(({question, answer}) => formatAnswer(answer, question.listItemInputName)),
  }
}

/** Formats a list as text, such as "Apple — Quantity: 2, Pear". */
const formatAnswer = (answer: Answer, inputName = '') =>
  typeof answer === 'string'
    ? answer
    : answer.map(({text, inputValue}) => (inputValue ? `${text} — ${inputName}: ${inputValue}` : text)).join(', ')
