import {prefilledFormURL} from '#/core/googleForms'
import type {Member} from '#/core/records'
import {Database} from '#/services/Database'
import {School} from '#/services/School'
import {build} from '#build/build'

/** The URL of a form for rating this member. Null in all apps but one. */
export async function fetchEvaluationLink({type = '', firstName, lastName}: Member) {
  const {appID, form} = build.evaluationCard
  if (School.getDatabaseAppID() !== appID) return null
  const types = await Database.fetchAllAccountTypeDetails()
  return prefilledFormURL(form, [types?.[type]?.title, firstName, lastName])
}
