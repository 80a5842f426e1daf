import {useEffect} from 'react'
import type {Member} from '#/core/records'
import {Database} from '#/services/Database'
import {Rex} from '#/services/Rex'
import {stayingInThisApp} from './stayingInThisApp'

/** Passes new messages to the bar of the current screen. The first message delivered may be old. */
export function useNewMessages(member?: Member) {
  useEffect(() => {
    if (!member) return
    const isStillHere = stayingInThisApp()
    return Database.subscribeToNewUserNotifications(entry => {
      const isNew = Database.serverTime().getTime() - entry.date.getTime() < 20_000
      // The member's own message in a chat that they have just started.
      const isOwn = entry.chat && !entry.unopened
      if (isNew && !isOwn && isStillHere()) Rex.setSessionMemory('newNotification', entry, 5)
    })
  }, [member])
}
