import {useState} from 'react'
import {isForOtherAccountTypes} from '#/core/portals'
import {Database} from '#/services/Database'
import {Rex} from '#/services/Rex'
import {useLive, useRead} from '#/ui/reading'

/**
 * The viewer's role in a feed or group chat.
 * @param wasMember true if the viewer came from a tile or a message that only people with access to the feed see.
 */
export function useOwnRole(navName: string, feedID: string, wasMember = false) {
  const editPermission = useRead(() => Database.mayEditPortal(navName), [navName])
  const screen = useRead(async () => (navName ? await Database.getPortalMetadata(navName) : null), [navName])
  const {value: ownSubscription} = useLive(
    show => (feedID ? Database.subscribeToOwnSubscription(feedID, show) : undefined),
    [feedID],
  )
  const isSubscribed = ownSubscription ?? false
  const [wasSubscribed, setWasSubscribed] = useState(wasMember)
  if (isSubscribed && !wasSubscribed) setWasSubscribed(true)

  const mayEdit = editPermission.value ?? false
  const canManageMembers = mayEdit || Boolean(Rex.getSessionMemory('adminPrivileges')?.includes('ManageUsers'))
  const isClosed = Boolean(screen.value?.restrictedToFeedSubscribers)
  return {
    isLoading: screen.isLoading,
    mayEdit,
    canManageMembers,
    isClosed,
    isSubscribed,
    /** Whether the viewer may subscribe. To a closed chat, only people who manage its members can add themselves. */
    maySubscribe: canManageMembers || (screen.value ? !isClosed && !isForOtherAccountTypes(screen.value) : false),
    /**
     * The viewer is no longer in this closed chat. False for users who can edit the screen or manage members, since
     * they see it anyway.
     */
    isNoLongerMember:
      isClosed && wasSubscribed && ownSubscription === false && editPermission.value === false && !canManageMembers,
  }
}

export const noLongerMemberText = (noun: string) => `You're no longer in this ${noun}. An admin can add you again.`
