import type {Member} from '#/core/records'
import {isAdmin} from '#/people/memberList/filterMembers'
import {fetchOfferedTypes, needsPasscode} from '#/people/offeredTypes'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import {School} from '#/services/School'
import {build} from '#build/build'
import {stayingInThisApp} from './stayingInThisApp'

/** Sends the member's properties to analytics. If the member has no account type, assigns one and calls `onType`. */
export function meetMember(member: Member, onType: () => unknown) {
  identifyMember(member).catch(() => {})
  assignAccountType(member, onType).catch(() => {})
}

/** Assigns the first account type without a passcode to members who have none, or whose type was deleted. */
async function assignAccountType({email, type: own}: Member, onType: () => unknown) {
  if (own && (await Database.fetchAccountTypeDetails(own))) return
  const offered = await fetchOfferedTypes()
  if (offered.some(({key}) => key === own)) return
  Analytics.logEvent('error_root_userHasNoAccountType', {email})
  const type = offered.find(each => !needsPasscode(each))
  if (!type) return
  await Database.setUserType(type.key)
  onType()
}

async function identifyMember(member: Member) {
  const isStillHere = stayingInThisApp()
  const {fieldsArray} = await Database.fetchUserAccountFields()
  if (!isStillHere()) return
  const answers: Record<string, unknown> = {...member}
  Analytics.setUserID()
  Analytics.setUserProperties({
    first_name: member.firstName,
    last_name: member.lastName,
    email: member.email,
    type: member.type,
    databaseAppID: School.getDatabaseAppID(),
    standaloneAppSlug: build.slug,
    appVersion: Glob.get('appVersionFull'),
    organizationName: Rex.getConfig()?.names?.full,
    ...Object.fromEntries(fieldsArray.map(({key}) => [key, answers[key]])),
    isAdmin: isAdmin(member),
  })
}
