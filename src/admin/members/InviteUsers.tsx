import {useState} from 'react'
import {Refused} from '#/core/outcomes'
import type {Member} from '#/core/records'
import type {ScreenProps} from '#/core/routes'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {SendingScreen} from '#/ui/SendingScreen'
import {useOpened} from '#/ui/useOpened'
import {useSentDraft} from '#/ui/useSentDraft'
import {InvitationForm} from './InvitationForm'

/** What an admin has filled in. */
export type Draft = {
  emailsText: string
  message: string
  /** What the invited begin with; nothing until the admin chooses something. */
  account?: Member
}

/** Invites people by e-mail. */
export function InviteUsers({navigation}: ScreenProps<'inviteUsers'>) {
  const {draft, setDraft, isSent, isLate, send} = useSentDraft<Draft>('invitations', () => ({
    emailsText: '',
    message: '',
  }))
  const [emails, setEmails] = useState<string[]>([])
  // In a browser it is the screen to import members, too.
  useOpened('inviteUsers')

  const invite = async (invited: string[]) => {
    const {message, account} = draft
    Analytics.logEvent('touch_inviteUsers_sendInvitations', {emails: invited, message, contacts: []})
    Database.addTask('viewShareApp', 'done').catch(() => {})
    setEmails(invited)
    const sending = async () => {
      const reply = await Database.sendInvitationEmails({emails: invited, message, account}, 'invitations')
      // The whole list comes back to the form, which skips everybody who is invited by now.
      if (reply.leftOut) throw new Refused(reply.message, 'Not everybody yet')
      return reply
    }
    const reply = await send(sending(), "We couldn't send your invitations. Please try again.")
    // Some may have joined, or been invited by somebody else, meanwhile.
    if (reply) setEmails(reply.invited ?? invited)
  }

  if (!isSent) return <InvitationForm draft={draft} setDraft={setDraft} onSend={invite} />
  return (
    <SendingScreen
      title="Sending Invitations"
      text={
        emails.length === 1
          ? 'Over the next few seconds, your invitation will be sent to this email:'
          : `Over the next few seconds, your invitations will be sent to these ${emails.length} emails:`
      }
      recipients={emails}
      isLate={isLate}
      button={{text: 'Done', onPress: () => navigation.goBack()}}
    />
  )
}
