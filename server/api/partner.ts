import {type Endpoint, type Endpoints, Refusal} from './contract.ts'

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
const forVisitors = ['wf-sign-in-unauthenticated', 'wf-accept-invitation-vantilo-account']

export const partner: Endpoints = {
  ...Object.fromEntries(forMembers.map((name): [string, Endpoint] => [name, {who: 'signed in', run: refuse}])),
  ...Object.fromEntries(forVisitors.map((name): [string, Endpoint] => [name, {who: 'anybody', run: refuse}])),
  /** Every app's welcome screen asks for this state. */
  'wf-check-integration': {who: 'anybody', run: () => ({success: false, status: 'NOT_CONNECTED', message})},
}
