import type {InboxEntry} from '#/core/records'
import type {Navigation} from '#/core/routes'
import {Database} from '#/services/Database'
import {openPortal} from './openPortal'

/** The screen that it points to, or else the message itself. */
export async function openMessage(entry: InboxEntry & {portalID?: string}, navigation: Navigation) {
  const {portalID} = entry
  if (!portalID) return navigation.push('notificationDetails', {notification: entry})
  const portal = await Database.getPortalMetadata(portalID).catch(() => null)
  if (portal) openPortal(navigation, {...portal, navName: portalID})
}
