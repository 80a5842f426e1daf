import {useState} from 'react'
import {isForOthers} from '#/core/portals'
import {Database} from '#/services/Database'
import {Rex} from '#/services/Rex'
import {useLive, useRead} from '#/ui/reading'

/**
 * The viewer's role in a feed or group chat. `isMember` is true if the viewer opened it with a tile that only its
 * members have.
 */
export function useOwnRole(navName: string, feedID: string, isMember = false) {
  const editing = useRead(() => Database.mayEditPortal(navName), [navName])
  const screen = useRead(async () => (navName ? await Database.getPortalMetadata(navName) : null), [navName])
  const {value: isIn} = useLive(
    show => (feedID ? Database.subscribeToOwnSubscription(feedID, show) : undefined),
    [feedID],
  )
  const isSubscribed = isIn ?? false
  const [wasIn, setWasIn] = useState(isMember)
  if (isSubscribed && !wasIn) setWasIn(true)

  const mayEdit = editing.value ?? false
  const managesMembers = mayEdit || Boolean(Rex.getSessionMemory('adminPrivileges')?.includes('ManageUsers'))
  const isClosed = Boolean(screen.value?.restrictedToFeedSubscribers)
  return {
    isLoading: screen.isLoading,
    mayEdit,
    managesMembers,
    isClosed,
    isSubscribed,
    /** Users can't add themselves to a closed chat, unless they can manage its members. */
    mayFollow: managesMembers || (screen.value ? !isClosed && !isForOthers(screen.value) : false),
    /**
     * The viewer is no longer in this closed chat. False for users who can edit the screen or manage members, since
     * they see it anyway.
     */
    isOut: isClosed && wasIn && isIn === false && editing.value === false && !managesMembers,
  }
}

export const noLongerIn = (place: string) => `You're no longer in this ${place}. An admin can add you again.`
