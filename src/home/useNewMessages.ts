import {useEffect} from 'react'
import type {Member} from '#/core/records'
import {Database} from '#/services/Database'
import {Rex} from '#/services/Rex'
import {rememberCurrentApp} from './rememberCurrentApp'

/** Passes new messages to the bar of the current screen. The first message delivered may be old. */
export function useNewMessages(member?: Member) {
  useEffect(() => {
    if (!member) return
    const isSameApp = rememberCurrentApp()
    return Database.subscribeToNewUserNotifications(entry => {
      const isNew = Database.serverTime().getTime() - entry.date.getTime() < 20_000
      // The member's own message in a chat that they have just started.
      const isOwn = entry.chat && !entry.unopened
      if (isNew && !isOwn && isSameApp()) Rex.setSessionMemory('newNotification', entry, 5)
    })
  }, [member])
}
