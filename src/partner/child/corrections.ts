import type {Child} from '#/core/partnerRecords'

/** The fields that admins can change, with their labels. */
const fieldLabels = {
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

type Field = keyof typeof fieldLabels

const {program, grade, student_id, dominant_language, allergies, notes} = fieldLabels
/** Texts that two people may be editing at the same time. In all other fields, the last save wins. */
export const sharedTexts = {program, grade, student_id, dominant_language, allergies, notes}
export type NewerTexts = {[Each in keyof typeof sharedTexts]?: string}

/** The changed fields of a child's record. */
export type Corrections = Partial<Pick<Child, Field>>

/** The gender while "Other" is selected and nothing is entered yet. */
const emptyOther = '~OTHER~'

/**
 * The fields that differ from the record. The school service accepts no empty values, so fields that were emptied keep
 * their old value there.
 */
export function correctionsOf(child: Child, corrections: Corrections) {
  const changed = (Object.keys(fieldLabels) as Field[]).filter(
    field =>
      corrections[field] !== undefined &&
      corrections[field] !== emptyOther &&
      corrections[field] !== (child[field] ?? ''),
  )
  return {
    changed,
    toSend: Object.fromEntries(
      changed.flatMap(field => (corrections[field] ? [[field, corrections[field]]] : [])),
    ) as Corrections,
    keptLabels: changed.filter(field => !corrections[field]).map(field => fieldLabels[field]),
  }
}
