import type {Member} from '#/core/records'
import {capitalize} from '#/core/text'

/** A person's identity at the campus, as typed into the form. */
export type Identity = {
  type: 'student' | 'employee'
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

/** Employees type only the end of their id. */
export const fullID = ({type, id}: Pick<Identity, 'type' | 'id'>) => (type === 'employee' ? `10000${id}` : id)

export const typeName = ({type}: Pick<Identity, 'type'>) => capitalize(type)

/** The campus's lists contain digests instead of ids. */
export async function digestOf(identity: Pick<Identity, 'type' | 'id'>) {
  const {default: md5} = await import('node-forge/lib/md5')
  return md5.create().update(fullID(identity), 'utf8').digest().toHex()
}

/** An invalid date never expires. */
export const isVaccinated = (expiry?: Date) => Boolean(expiry) && !(Number(expiry) < Date.now())
