import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {School} from '#/services/School'
import {Util} from '#/services/Util'
import {build} from '#build/build'

type Status = Awaited<ReturnType<typeof Database.wfCheckIntegrationStatus>>

const connectedText = 'Your Wrenfield integration is connected!'

/** A sentence about how many members were linked to their accounts at the school. It follows `connectedText`. */
const linkedText = (count: number) =>
  count
    ? ` And we were able to automatically link ${count} Wrenfield user account${count > 1 ? 's' : ''} with your Vantilo member accounts.`
    : ''

const linkMembers = (appID: string) =>
  Database.wfLinkUserAccounts(appID).then(
    ({success, data}) => (success ? linkedText(data?.newlyLinkedWFUsers?.length ?? 0) : ''),
    () => '',
  )

/**
 * Accepts the invitation by which the school gives the platform access to its data. Then links the school's accounts
 * with members, and shows the outcome. Resolves to the new status, or to undefined if something failed.
 */
export async function enableIntegration(): Promise<Status | undefined> {
  Analytics.logEvent('touch_wfIntegration_acceptInvitation')
  // The admin may open another app meanwhile.
  const appID = School.getDatabaseAppID()
  try {
    const failure = await Database.wfAcceptVantiloAccountInvitation().then(
      () => null,
      (error: unknown) => error,
    )
    const reply = await Database.wfCheckIntegrationStatus(appID)
    // If only the response was lost, the app is connected anyway.
    if (failure && reply.status !== 'CONNECTED') throw failure
    if (reply.status === 'CONNECTED') {
      Util.alert('Connection Successful 🎉', connectedText + (await linkMembers(appID)))
    } else if (reply.status === 'NO_INVITATION_ACCEPTED') {
      Util.alert(
        'Setup Not Completed',
        `You need to invite ${build.supportEmail} as an admin in Wrenfield to complete the setup.`,
      )
    } else {
      Util.alert(
        'Not Connected',
        'Your Wrenfield integration is not connected. Please sign in with your WF credentials.',
      )
    }
    return reply
  } catch (error) {
    Analytics.logEvent('error_wfIntegration_acceptInvitation', {error: String((error as Error).message)})
    Util.alert(
      'Connection Failed',
      `There was an error accepting the invitation. Please try again, or reach out to us for help: ${build.supportEmail}.`,
    )
  }
}
