import type {Account} from '../people.ts'
import {children, users} from './otterCreek.ts'

/** A child and the person who pays for it. */
export type Family = Account & {childID: number; wfUserID: number}

function familyOf(childID: number): Family {
  const parentID = children.find(({id}) => id === childID)?.parent_ids[0]
  const parent = users.find(({id}) => id === parentID)
  if (!parent?.email) throw new Error(`Nobody has joined for the child ${childID}.`)
  const {id, email, first_name: firstName, last_name: lastName} = parent
  return {uid: `otterparent${id}`.padEnd(28, '0'), email, firstName, lastName, childID, wfUserID: id}
}

/**
 * The families that have joined the app of Otter Creek, by the first name of the child. The parents Nora, Sam and Lucía
 * are missing here, since they are in `people.ts`.
 */
export const families = {
  leo: familyOf(506),
  freya: familyOf(507),
  bram: familyOf(511),
  mateo: familyOf(513),
  saoirse: familyOf(515),
  emil: familyOf(516),
  dario: familyOf(525),
  ines: familyOf(520),
  august: familyOf(523),
  mei: familyOf(524),
}
