import type {Member} from '#/core/records'
import {signOut} from '#/people/signOut'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import {School} from '#/services/School'
import {build} from '#build/build'
import {readHere} from './readHere'

/** The record of who is here. Somebody without one starts over, and null comes. */
export async function meetMember(): Promise<Member | null> {
  const [{fieldsArray}, member] = await readHere(() =>
    Promise.all([Database.fetchUserAccountFields(), Database.fetchAllUserData()]),
  )
  if (!member?.email) {
    await signOut()
    return null
  }
  if (!member.type) giveAccountType(member).catch(() => {})
  introduce(
    member,
    fieldsArray.map(({key}) => key),
  )
  return member
}

/** The first account type that anybody may join as. */
async function giveAccountType({email}: Member) {
  Analytics.logEvent('error_root_userHasNoAccountType', {email})
  const [lists, types] = await Promise.all([Database.getAllDefaultPortals(), Database.fetchAllAccountTypeDetails()])
  const needsPasscode = (key: string) => Rex.getConfig()?.granularSecurityEnabled && types?.[key]?.locked
  const type = Object.keys(lists ?? {}).find(key => !needsPasscode(key))
  if (type) await Database.setUserType(type)
}

function introduce(member: Member, questions: string[]) {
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
    ...Object.fromEntries(questions.map(key => [key, answers[key]])),
    isAdmin: Object.keys(member.privileges ?? {}).length > 0,
  })
}
