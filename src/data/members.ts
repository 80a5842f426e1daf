import type {Member} from '#/core/records'
import {ofMember} from './paths'
import {read} from './records'
import {getUserID} from './signIn'

export const fetchUserByID = (uid: string) => read<Member>(ofMember('', uid))

/** The signed-in member's record; with the uid there is always one to build on. */
export async function fetchAllUserData(withUID = false): Promise<Member | null> {
  const uid = getUserID()
  if (!uid) return null
  const member = await fetchUserByID(uid)
  return withUID ? {...member, uid} : member
}
