import type {Member} from '#/core/records'
import {capitalize} from '#/core/text'

/** A person's identity at the campus, as entered in the form. */
export type Identity = {
  type: 'student' | 'employee'
  /** The person's own number at the campus. Member records call it `schoolID`. */
  id: string
  firstName: string
  lastName: string
  email: string
}

export const identityOf = ({type, schoolID = '', firstName = '', lastName = '', email = ''}: Member): Identity => ({
  type: type === 'faculty' || type === 'staff' ? 'employee' : 'student',
  id: schoolID,
  firstName,
  lastName,
  email,
})

/** The complete id. Employees enter only its last digits. */
export const fullID = ({type, id}: Pick<Identity, 'type' | 'id'>) => (type === 'employee' ? `10000${id}` : id)

export const typeName = ({type}: Pick<Identity, 'type'>) => capitalize(type)

/** The MD5 digest by which the campus's lists identify a person. They don't contain the ids themselves. */
export async function digestOf(identity: Pick<Identity, 'type' | 'id'>) {
  const {default: md5} = await import('node-forge/lib/md5')
  return md5.create().update(fullID(identity), 'utf8').digest().toHex()
}

/**
 * Whether a person is on the campus's list of vaccinated people, and the entry hasn't expired. `expiry` is undefined if
 * there is no entry. An entry with an invalid date never expires.
 */
export const isVaccinated = (expiry?: Date) => Boolean(expiry) && !(Number(expiry) < Date.now())
