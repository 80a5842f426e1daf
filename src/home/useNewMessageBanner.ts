import {useEffect} from 'react'
import type {Member} from '#/core/records'
import {Database} from '#/services/Database'
import {Rex} from '#/services/Rex'
import {rememberCurrentApp} from './rememberCurrentApp'

/**
 * Passes new messages to the `NewMessageBanner` of the current screen, through the session memory. They expire after 5
 * seconds if no screen has shown them.
 */
export function useNewMessageBanner(member?: Member) {
  useEffect(() => {
    if (!member) return
    const isSameApp = rememberCurrentApp()
    return Database.subscribeToNewUserNotifications(entry => {
      // The subscription begins with the latest message, which may be old.
      const isNew = Database.serverTime().getTime() - entry.date.getTime() < 20_000
      // A chat that the member has just started is also a new inbox entry, but already opened.
      const isOwn = entry.chat && !entry.unopened
      if (isNew && !isOwn && isSameApp()) Rex.setSessionMemory('newNotification', entry, 5)
    })
  }, [member])
}
