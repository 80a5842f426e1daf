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
/** Texts that two people may be editing at the same time. In all other fields, the last save wins. */
export const sharedTexts = {program, grade, student_id, dominant_language, allergies, notes}
export type NewerTexts = {[Each in keyof typeof sharedTexts]?: string}

/** The changed fields of a child's record. */
export type Corrections = Partial<Pick<Child, Field>>

/** The value while "Other" is chosen and nothing is entered yet. */
const unwritten = '~OTHER~'

/**
 * The fields that differ from the record. The school's service accepts no empty values, so emptied fields keep theirs.
 */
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
