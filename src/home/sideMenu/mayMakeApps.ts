import type {PrivilegeKey} from '#/core/adminPrivileges'
import type {MetaApp} from '#/core/records'
import {Glob} from '#/services/Glob'

/** Everybody may create apps in the platform's own build. Editions have a setting for it. */
export function mayMakeApps(edition: MetaApp | null, adminPrivileges: PrivilegeKey[] | false) {
  if (Glob.get('appIsVantilo')) return true
  const {enabled, limitToAdminsWhoCanPublish} = edition?.appCreation ?? {}
  const mayPublish = (adminPrivileges || []).includes('Publish')
  return Boolean(Glob.get('appIsVantilolike') && enabled && (mayPublish || !limitToAdminsWhoCanPublish))
}
