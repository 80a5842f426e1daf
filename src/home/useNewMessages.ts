import {useEffect} from 'react'
import type {Member} from '#/core/records'
import {Database} from '#/services/Database'
import {Rex} from '#/services/Rex'
import {stayingInThisApp} from './stayingInThisApp'

/** Hands arriving messages to the bar of whichever screen is in use. The first one told may be old. */
export function useNewMessages(member?: Member) {
  useEffect(() => {
    if (!member) return
    const isStillHere = stayingInThisApp()
    return Database.subscribeToNewUserNotifications(entry => {
      const isNew = Database.serverTime().getTime() - entry.date.getTime() < 20_000
      // The member's own message in a chat that they have just begun.
      const isOwn = entry.chat && !entry.unopened
      if (isNew && !isOwn && isStillHere()) Rex.setSessionMemory('newNotification', entry, 5)
    })
  }, [member])
}
