import type {UserNotification} from '#/core/records'
import {idIn, maybeIDIn, maybeTextIn, textIn} from './body.ts'
import {type Endpoints, Refusal} from './contract.ts'
import {type Changes, canReceive, inboxPath, push, truncate} from './inbox.ts'
import {mustBeMember, nameOf, read, type Signed} from './rights.ts'

const longestPush = 1000

/** Everybody writes in their own name. Staff need none in the app. */
function senderIn(call: Signed, appID: string) {
  const member = mustBeMember(call, appID)
  const isNamed = member?.firstName || member?.lastName
  return call.caller.staff && !isNamed ? 'App Help' : nameOf(member)
}

/** What a title says behind the sender's name: " (Re: The trip)". */
function subjectIn(title = '') {
  const start = title.indexOf(' (Re: ')
  return start < 0 ? '' : truncate(title.slice(start), 100)
}

export const chats = {
  /** The message stands in the chat already; this tells everybody else in it. */
  'post-chat-message': {
    who: 'signed in',
    run(call) {
      const {records, caller} = call
      const appID = idIn(call, 'databaseAppID')
      const chat = idIn(call, 'chatID')
      const title = `${senderIn(call, appID)}${subjectIn(maybeTextIn(call, 'title'))}`
      const message = textIn(call, 'message')
      const members = read<Record<string, true>>(records, `/apps/${appID}/chats/${chat}/members`) ?? {}
      if (!members[caller.uid]) throw new Refusal('Only who is in this chat can write to it.')

      const others = Object.keys(members).filter(uid => uid !== caller.uid && canReceive(records, appID, uid))
      // The chat remembers one key for all its members, so all inboxes keep it under the same.
      const sharedKey = maybeIDIn(call, 'notificationKey') ?? records.newKey()
      const changes: Changes = {}
      for (const uid of others) {
        const inbox = read<Record<string, UserNotification>>(records, `${inboxPath(appID, uid)}/all`) ?? {}
        const known = Object.keys(inbox).find(key => inbox[key]?.chat === chat)
        const key = known ?? (inbox[sharedKey] ? records.newKey() : sharedKey)
        const entry = `${inboxPath(appID, uid)}/all/${key}`
        changes[`${entry}/body`] = truncate(message, 100)
        changes[`${entry}/timestamp`] = call.now().toISOString()
        changes[`${entry}/chat`] = chat
        changes[`${entry}/unopened`] = true
        if (call.body.overwriteTitle === true || !inbox[key]?.title) changes[`${entry}/title`] = title
        changes[`${inboxPath(appID, uid)}/unopened`] = true
      }
      records.update(changes)
      push(call, appID, others, title, message.slice(0, longestPush))
      return {success: true}
    },
  },
} satisfies Endpoints
