import type {Member} from '#/core/records'
import {isAdmin} from '#/people/memberList/chooseMembers'
import {fetchOfferedTypes, needsPasscode} from '#/people/offeredTypes'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import {School} from '#/services/School'
import {build} from '#build/build'
import {stayingInThisApp} from './stayingInThisApp'

/** Tells analytics who is here, and gives a member without an account type one: then `onType` is called. */
export function meetMember(member: Member, onType: () => unknown) {
  introduce(member).catch(() => {})
  giveAccountType(member, onType).catch(() => {})
}

/** The first account type that anybody may join as, for whoever has none, or one that was deleted. */
async function giveAccountType({email, type: own}: Member, onType: () => unknown) {
  if (own && (await Database.fetchAccountTypeDetails(own))) return
  const offered = await fetchOfferedTypes()
  if (offered.some(({key}) => key === own)) return
  Analytics.logEvent('error_root_userHasNoAccountType', {email})
  const type = offered.find(each => !needsPasscode(each))
  if (!type) return
  await Database.setUserType(type.key)
  onType()
}

async function introduce(member: Member) {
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
