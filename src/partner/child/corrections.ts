import type {Child} from '#/core/partnerRecords'

const correctable = {
  first_name: 'First Name',
  last_name: 'Last Name',
  birth_date: 'Birth Date',
  gender: 'Gender',
  program: 'Program',
  household_income: 'Household Income',
  dominant_language: 'Dominant Language',
  grade: 'Grade',
  student_id: 'Student ID',
  allergies: 'Allergies',
  notes: 'Notes',
} as const

type Field = keyof typeof correctable

const {program, grade, student_id, dominant_language, allergies, notes} = correctable
/** Texts that two people may be adding to at once. In the other fields the last one to save wins. */
export const sharedTexts = {program, grade, student_id, dominant_language, allergies, notes}
export type NewerTexts = {[Each in keyof typeof sharedTexts]?: string}

/** The changed fields of a child's record. */
export type Corrections = Partial<Pick<Child, Field>>

/** "Other" was chosen, and nothing written yet. */
const unwritten = '~OTHER~'

/** The fields that differ from the record. The school service takes no empty values: emptied fields keep theirs. */
export function correctionsOf(child: Child, typed: Corrections) {
  const changed = (Object.keys(correctable) as Field[]).filter(
    field => typed[field] !== undefined && typed[field] !== unwritten && typed[field] !== (child[field] ?? ''),
  )
  return {
    changed,
    sent: Object.fromEntries(changed.flatMap(field => (typed[field] ? [[field, typed[field]]] : []))) as Corrections,
    kept: changed.filter(field => !typed[field]).map(field => correctable[field]),
  }
}
