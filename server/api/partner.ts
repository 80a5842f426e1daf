import {constants, privateDecrypt} from 'node:crypto'
import {partnerSchool, privateKey} from '../seeds/partnerSchool.ts'
import {idIn, textIn} from './body.ts'
import {type Endpoint, type Endpoints, type Json, Refusal} from './contract.ts'
import {guess} from './guessing.ts'

const message = 'Wrenfield is not connected here yet.'
const refuse = () => {
  throw new Refusal(message)
}
const forMembers = [
  'wf-authenticate-integration',
  'wf-authenticated-api-call',
  'wf-enable-recurring-announcement-listener',
  'wf-fetch-all-children-simple',
  'wf-fetch-all-users-simple',
  'wf-fetch-lesson-details-html',
  'wf-fetch-lesson-sets',
  'wf-fetch-own-child-activity',
  'wf-fetch-own-child-conference-reports',
  'wf-fetch-own-child-daily-tracking',
  'wf-fetch-own-child-forms',
  'wf-fetch-own-children',
  'wf-fetch-own-classrooms',
  'wf-fetch-user-profile-photo',
  'wf-link-user-accounts',
  'wf-set-self-as-own-child-payment-profile',
]
const forVisitors = ['wf-accept-invitation-vantilo-account']

/** What the app has encrypted; nothing when that was done with another key. */
function decrypted(text: string) {
  try {
    const encrypted = Buffer.from(text, 'base64')
    return privateDecrypt({key: privateKey, padding: constants.RSA_PKCS1_PADDING}, encrypted).toString()
  } catch {
    return null
  }
}

export const partner: Endpoints = {
  ...Object.fromEntries(forMembers.map((name): [string, Endpoint] => [name, {who: 'signed in', run: refuse}])),
  ...Object.fromEntries(forVisitors.map((name): [string, Endpoint] => [name, {who: 'anybody', run: refuse}])),
  /** Every app's welcome screen asks for this state. */
  'wf-check-integration': {
    who: 'anybody',
    run: (call): Json =>
      idIn(call, 'databaseAppID') === partnerSchool.appID
        ? {success: true, status: 'CONNECTED', schoolID: partnerSchool.id}
        : {success: false, status: 'NOT_CONNECTED', message},
  },

  /** Plays both: Wrenfield, which knows the password, and the platform, which trusts its word on whose address it is. */
  'wf-sign-in-unauthenticated': {
    who: 'anybody',
    run(call) {
      const {accounts} = call
      const appID = idIn(call, 'databaseAppID')
      if (appID !== partnerSchool.appID) throw new Refusal(message)
      const email = textIn(call, 'email').toLowerCase()
      const password = decrypted(textIn(call, 'encryptedPassword'))
      const person = guess(call, `wrenfield ${email}`, () =>
        password === partnerSchool.password ? partnerSchool.people.find(each => each.email === email) : undefined,
      )
      if (!person) throw new Refusal('Wrenfield knows no account with this email and password.')
      const uid = accounts.byEmail(email)?.uid ?? `wrenfield${person.id}`.padEnd(28, '0')
      const firebaseAuthToken = accounts.customToken(uid, email)
      return {success: true, firebaseAuthToken, data: {...person, school_id: partnerSchool.id}}
    },
  },
}
