import {useEffect, useState} from 'react'
import type {Member} from '#/core/records'
import type {ScreenProps} from '#/core/routes'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {School} from '#/services/School'
import {save} from '#/ui/save'
import {InvitationForm} from './InvitationForm'
import {SendingInvitations} from './SendingInvitations'

/** What an admin has filled in. */
export type Draft = {
  emailsText: string
  message: string
  /** What the invited begin with; nothing until the admin chooses something. */
  account?: Member
}

const emptyDraft: Draft = {emailsText: '', message: ''}

/** What was refused after its writer had gone on, by app: it stands here again when they come back. */
const refused: Record<string, Draft | undefined> = {}

/** Invites people by e-mail. */
export function InviteUsers({navigation}: ScreenProps<'inviteUsers'>) {
  const [appID] = useState(School.getDatabaseAppID)
  const [draft, setDraft] = useState(refused[appID] ?? emptyDraft)
  const [sentTo, setSentTo] = useState<string[] | null>(null)
  useEffect(() => {
    Analytics.logEvent('view_inviteUsers')
    delete refused[appID]
  }, [appID])

  const send = (emails: string[]) => {
    const {message, account} = draft
    Analytics.logEvent('touch_inviteUsers_sendInvitations', {emails, message, contacts: []})
    Database.addTask('viewShareApp', 'done').catch(() => {})
    setSentTo(emails)
    void save(Database.sendInvitationEmails({emails, message, account}), {
      sentence: "We couldn't send your invitations. Please try again.",
      undo: () => {
        if (navigation.isFocused()) setSentTo(null)
        else refused[appID] = draft
      },
    })
  }

  if (sentTo) return <SendingInvitations navigation={navigation} emails={sentTo} />
  return <InvitationForm navigation={navigation} draft={draft} setDraft={setDraft} onSend={send} />
}
