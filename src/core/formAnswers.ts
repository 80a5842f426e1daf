import dayjs from 'dayjs'
import type {Answer, Answers, QuestionBlock, StoredBlock} from './blocks'
import {fullName} from './names'
import type {Member} from './records'

/** How the answer to a date question is written. */
export const dayAnswer = (day: Date | number) => dayjs(day).format('MM/DD/YYYY')

const isQuestion = (block: StoredBlock): block is QuestionBlock => block.type === 'form_question'

export const questionsIn = (blocks: StoredBlock[]) => blocks.filter(isQuestion)

/** An answer is filed under its question's id. Forms that were stored with one id for two questions get one for each. */
export function withOwnIDs<Block extends StoredBlock>(blocks: Block[]): Block[] {
  const taken = new Set(questionsIn(blocks).map(({id}) => id))
  const met = new Set<string>()
  return blocks.map(block => {
    if (!isQuestion(block) || !block.id) return block
    let {id} = block
    for (let copy = 2; met.has(id) || (id !== block.id && taken.has(id)); copy++) id = `${block.id}-${copy}`
    met.add(id)
    return id === block.id ? block : {...block, id}
  })
}

/** Blanks are no answer; a list is one from its first item on, even when it was emptied again. */
const isAnswered = (answer?: Answer) => Boolean(typeof answer === 'string' ? answer.trim() : answer)

export const misses = (questions: QuestionBlock[], answers: Answers) =>
  questions.some(({id = '', isRequired}) => isRequired && !isAnswered(answers[id]))

type Known = {
  member?: Member | null
  /** What they answered in this form before. */
  saved?: Answers
  /** The day that a date begins with. */
  today: string
}

/** What they answered last time, as far as the question still takes it: it may have been of another kind then. */
function lastAnswer({inputType, dropdownOptions = []}: QuestionBlock, last?: Answer) {
  if (inputType === 'listBuilder') {
    const offered = Array.isArray(last) ? last.filter(({text}) => dropdownOptions.includes(text)) : []
    return offered.length > 0 ? offered : undefined
  }
  if (typeof last !== 'string') return undefined
  return inputType !== 'dropdown' || dropdownOptions.includes(last) ? last : undefined
}

/** What the member gave, and what the form knows by itself wherever they gave none. What they cleared stays empty. */
export function withPrefills(given: Answers, questions: QuestionBlock[], {member, saved = {}, today}: Known) {
  const answers = {...given}
  for (const question of questions) {
    const {id, inputType, prefillWithSavedFormAnswers, prefillWithUserField} = question
    if (!id || answers[id] !== undefined) continue
    const last = prefillWithSavedFormAnswers && lastAnswer(question, saved[id])
    const own =
      prefillWithUserField === 'fullName' ? fullName(member) : prefillWithUserField && member?.[prefillWithUserField]
    const known = inputType === 'date' ? today : last || own
    if (known) answers[id] = known
  }
  return answers
}
