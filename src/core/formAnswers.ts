import dayjs from 'dayjs'
import type {Answer, Answers, QuestionBlock, StoredBlock} from './blocks'
import {fullName} from './names'
import type {Member} from './records'

/** The answer to a date question. */
export const dayAnswer = (day: Date | number) => dayjs(day).format('MM/DD/YYYY')

const isQuestion = (block: StoredBlock): block is QuestionBlock => block.type === 'form_question'

export const questionsIn = (blocks: StoredBlock[]) => blocks.filter(isQuestion)

/** Makes question ids unique, since answers are stored by id. Some stored forms use the same id for two questions. */
export function withUniqueQuestionIDs<Block extends StoredBlock>(blocks: Block[]): Block[] {
  const storedIDs = new Set(questionsIn(blocks).map(({id}) => id))
  const usedIDs = new Set<string>()
  return blocks.map(block => {
    if (!isQuestion(block) || !block.id) return block
    let {id} = block
    for (let copy = 2; usedIDs.has(id) || (id !== block.id && storedIDs.has(id)); copy++) id = `${block.id}-${copy}`
    usedIDs.add(id)
    return id === block.id ? block : {...block, id}
  })
}

/** Text that consists only of spaces isn't an answer. Any list is an answer, even after all its items were removed. */
const isAnswered = (answer?: Answer) => Boolean(typeof answer === 'string' ? answer.trim() : answer)

export const isAnswerMissing = (questions: QuestionBlock[], answers: Answers) =>
  questions.some(({id = '', isRequired}) => isRequired && !isAnswered(answers[id]))

type DefaultAnswers = {
  member?: Member | null
  /** The member's last answers to this form. */
  saved?: Answers
  /** Default answer to date questions. */
  today: string
}

/** The member's last answer, as far as it is still valid. The question's type or options may have changed since. */
function lastAnswer({inputType, dropdownOptions = []}: QuestionBlock, last?: Answer) {
  if (inputType === 'listBuilder') {
    const validItems = Array.isArray(last) ? last.filter(({text}) => dropdownOptions.includes(text)) : []
    return validItems.length > 0 ? validItems : undefined
  }
  if (typeof last !== 'string') return undefined
  return inputType !== 'dropdown' || dropdownOptions.includes(last) ? last : undefined
}

/** Adds default answers to questions that the member hasn't touched. A cleared answer stays empty. */
export function withPrefills(
  enteredAnswers: Answers,
  questions: QuestionBlock[],
  {member, saved = {}, today}: DefaultAnswers,
) {
  const answers = {...enteredAnswers}
  for (const question of questions) {
    const {id, inputType, prefillWithSavedFormAnswers, prefillWithUserField} = question
    if (!id || answers[id] !== undefined) continue
    const last = prefillWithSavedFormAnswers && lastAnswer(question, saved[id])
    const profileAnswer =
      prefillWithUserField === 'fullName' ? fullName(member) : prefillWithUserField && member?.[prefillWithUserField]
    const defaultAnswer = inputType === 'date' ? today : last || profileAnswer
    if (defaultAnswer) answers[id] = defaultAnswer
  }
  return answers
}
