import type {Member} from '#/core/records'
import {isAdmin} from '#/people/memberList/filterMembers'
import {fetchOfferedTypes, needsPasscode} from '#/people/offeredTypes'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import {School} from '#/services/School'
import {build} from '#build/build'
import {rememberCurrentApp} from './rememberCurrentApp'

/**
 * Sends the member's properties to analytics. Also assigns an account type if the member has none, and then calls
 * `onTypeAssigned`.
 */
export function identifyMemberAndAssignType(member: Member, onTypeAssigned: () => unknown) {
  identifyMember(member).catch(() => {})
  assignAccountType(member, onTypeAssigned).catch(() => {})
}

/** Assigns an account type if the member has none, or if it was deleted: the first one that needs no passcode. */
async function assignAccountType({email, type: currentType}: Member, onTypeAssigned: () => unknown) {
  const isSameApp = rememberCurrentApp()
  if (currentType && (await Database.fetchAccountTypeDetails(currentType))) return
  const offeredTypes = await fetchOfferedTypes()
  if (!isSameApp()) return
  // In older apps, account types have no details. They are only the keys of the default home screens.
  if (offeredTypes.some(({key}) => key === currentType)) return
  Analytics.logEvent('error_root_userHasNoAccountType', {email})
  const type = offeredTypes.find(each => !needsPasscode(each))
  if (!type) return
  await Database.setUserType(type.key)
  onTypeAssigned()
}

async function identifyMember(member: Member) {
  const isSameApp = rememberCurrentApp()
  const {fieldsArray} = await Database.fetchUserAccountFields()
  if (!isSameApp()) return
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
