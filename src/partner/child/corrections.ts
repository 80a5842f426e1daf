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
/**
 * If somebody else has changed one of these texts while the user was editing it, the user sees that version before
 * overwriting it. In all other fields, the last save wins.
 */
export const sharedTextLabels = {program, grade, student_id, dominant_language, allergies, notes}
/** Versions of these texts that somebody else has saved while the user was editing them. */
export type NewerTexts = {[Each in keyof typeof sharedTextLabels]?: string}

/** The fields of a child's record that the user has edited, with their new values. */
export type Corrections = Partial<Pick<Child, Field>>

/** The gender while "Other" is selected and nothing is entered yet. */
const emptyOther = '~OTHER~'

/**
 * Compares the edited fields with the child's record. Returns:
 * - `changed`: the names of the fields that differ from it.
 * - `toSend`: their new values, without empty ones, which the school service doesn't accept.
 * - `keptLabels`: the labels of the emptied fields. These keep their old values at the school service.
 */
export function compareWithRecord(child: Child, corrections: Corrections) {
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
