import {useState} from 'react'
import {RefusedError} from '#/core/outcomes'
import type {Member} from '#/core/records'
import type {ScreenProps} from '#/core/routes'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {SendingScreen} from '#/ui/SendingScreen'
import {useRestorableDraft} from '#/ui/useRestorableDraft'
import {useScreenView} from '#/ui/useScreenView'
import {InvitationForm} from './InvitationForm'

export type Draft = {
  emailsText: string
  message: string
  /** The account that the invited people start with. Undefined until the admin changes something. */
  account?: Member
}

/** Invites people by e-mail. */
export function InviteUsers({navigation}: ScreenProps<'inviteUsers'>) {
  const {draft, setDraft, isSent, isLate, send} = useRestorableDraft<Draft>('invitations', () => ({
    emailsText: '',
    message: '',
  }))
  const [emails, setEmails] = useState<string[]>([])
  // In browsers, the route `importUsers` shows this screen, too. Its views are logged under the same name.
  useScreenView('inviteUsers')

  const invite = async (newEmails: string[]) => {
    const {message, account} = draft
    Analytics.logEvent('touch_inviteUsers_sendInvitations', {emails: newEmails, message, contacts: []})
    // Completes the step "Share your app" of the tutorial.
    Database.addTask('viewShareApp', 'done').catch(() => {})
    setEmails(newEmails)
    const sendEmails = async () => {
      const reply = await Database.sendInvitationEmails({emails: newEmails, message, account}, 'invitations')
      // `leftOut` are people who can be invited only later, because of a rate limit. The error brings back the form
      // with the whole list. The form skips the people who have been invited already.
      if (reply.leftOut) throw new RefusedError(reply.message, 'Not everybody yet')
      return reply
    }
    const reply = await send(sendEmails(), "We couldn't send your invitations. Please try again.")
    // Some people may have joined or been invited by other admins meanwhile.
    if (reply) setEmails(reply.invited ?? newEmails)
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
