import {build} from '#build/build'
import {apiAct, apiText} from './cloud'
import {getUserID} from './signIn'

/** Whether the user is one of the platform's staff. */
export const userIsSuperAdmin = () => build.superAdminUserIDs.includes(getUserID() ?? '')

export const fetchAPIVersion = () => apiText('get-api-version')

/** Sends a command to Forgemill, the platform's release pipeline. */
export async function triggerForgemill(command: string) {
  const reply = await apiAct('trigger-forgemill', {command}, `release ${command}`)
  if (!reply.success) throw new Error(reply.message || 'Unknown error occurred')
  return reply
}
