import type {TestContext} from 'node:test'
import {signInWithEmailAndPassword} from 'firebase/auth'
import {get, ref} from 'firebase/database'
import {accounts, password} from '../server/seeds/people.ts'
import {schoolID} from '../server/seeds/school.ts'
import {connect, disconnect} from '../server/testClient.ts'

/** Returns a function that reads Maple Hollow School's records, with the privileges of its creator Marisol. */
export async function openRecords(context: TestContext, origin: string) {
  context.after(disconnect)
  const {auth, database} = connect(origin)
  await signInWithEmailAndPassword(auth, accounts.marisol.email, password)
  return async (path: string) => (await get(ref(database, `apps/${schoolID}/${path}`))).val()
}
