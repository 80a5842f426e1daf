import dayjs from 'dayjs'
import type {Answer, Answers, QuestionBlock, StoredBlock} from './blocks'
import type {Member} from './records'

/** How the answer to a date question is written. */
export const dayAnswer = (day?: Date) => dayjs(day).format('MM/DD/YYYY')

const isQuestion = (block: StoredBlock): block is QuestionBlock => block.type === 'form_question'

export const questionsIn = (blocks: StoredBlock[]) => blocks.filter(isQuestion)

/** Blanks are no answer; a list is one from its first item on, even when it was emptied again. */
export const isAnswered = (answer?: Answer) => Boolean(typeof answer === 'string' ? answer.trim() : answer)

export const misses = (questions: QuestionBlock[], answers: Answers) =>
  questions.some(({id = '', isRequired}) => isRequired && !isAnswered(answers[id]))

type Known = {
  member?: Member | null
  /** What they answered in this form before. */
  saved?: Answers
  /** The day that a date begins with. */
  today: string
}

/** What the member gave, and what the form knows by itself wherever there is no answer. */
export function withPrefills(given: Answers, questions: QuestionBlock[], {member, saved = {}, today}: Known) {
  const answers = {...given}
  for (const {id, inputType, prefillWithSavedFormAnswers, prefillWithUserField} of questions) {
    if (!id || answers[id]) continue
    const last = prefillWithSavedFormAnswers && saved[id]
    // The question may have been of another kind when it was answered.
    const fits = Array.isArray(last) === (inputType === 'listBuilder')
    const own = prefillWithUserField && member?.[prefillWithUserField]
    const known = inputType === 'date' ? today : (fits && last) || own
    if (known) answers[id] = known
  }
  return answers
}
