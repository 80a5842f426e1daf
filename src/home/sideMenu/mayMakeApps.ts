import type {PrivilegeKey} from '#/core/adminPrivileges'
import type {MetaApp} from '#/core/records'
import {Glob} from '#/services/Glob'

/**
 * Whether the member may create apps. In the platform's own build, everybody may. Editions have a setting for it, and
 * builds for a single app don't offer it.
 */
export function mayMakeApps(edition: MetaApp | null, adminPrivileges: PrivilegeKey[] | false) {
  if (Glob.get('appIsVantilo')) return true
  const isMultiAppBuild = Glob.get('appIsVantilolike')
  const {enabled, limitToAdminsWhoCanPublish} = edition?.appCreation ?? {}
  const mayPublish = (adminPrivileges || []).includes('Publish')
  return Boolean(isMultiAppBuild && enabled && (mayPublish || !limitToAdminsWhoCanPublish))
}
