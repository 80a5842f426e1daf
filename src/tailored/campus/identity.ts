import type {Member} from '#/core/records'
import {capitalize} from '#/core/text'

/** Who somebody is to the campus, as they typed it. */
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

/** Employees type only the end of theirs. */
export const fullID = ({type, id}: Pick<Identity, 'type' | 'id'>) => (type === 'employee' ? `10000${id}` : id)

export const typeName = ({type}: Pick<Identity, 'type'>) => capitalize(type)

/** The campus lists nobody openly: ids are kept, and looked up, as digests. */
export async function digestOf(identity: Pick<Identity, 'type' | 'id'>) {
  const {default: md5} = await import('node-forge/lib/md5')
  return md5.create().update(fullID(identity), 'utf8').digest().toHex()
}

/** A day that can't be read never ends. */
export const isVaccinated = (expiry?: Date) => Boolean(expiry) && !(Number(expiry) < Date.now())
