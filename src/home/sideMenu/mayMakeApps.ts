import type {PrivilegeKey} from '#/core/adminPrivileges'
import type {MetaApp} from '#/core/records'
import {Glob} from '#/services/Glob'

/** Everybody may in the platform's own build; an edition decides for itself. */
export function mayMakeApps(edition: MetaApp | null, adminPrivileges: PrivilegeKey[] | false) {
  if (Glob.get('appIsVantilo')) return true
  const {enabled, limitToAdminsWhoCanPublish} = edition?.appCreation ?? {}
  const mayPublish = (adminPrivileges || []).includes('Publish')
  return Boolean(Glob.get('appIsVantilolike') && enabled && (mayPublish || !limitToAdminsWhoCanPublish))
}
