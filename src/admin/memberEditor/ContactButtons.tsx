import {type ComponentProps, useState} from 'react'
import {StyleSheet, View} from 'react-native'
import type {Member} from '#/core/records'
import {isEmail, isPhoneNumber} from '#/core/text'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Rex} from '#/services/Rex'
import {Button} from '#/ui/Button'
import {save} from '#/ui/save'
import {Text} from '#/ui/Text'
import {useNavigation} from '#/ui/useNavigation'
import type {Change} from './useEditedMember'
import {useUnmailedAddress} from './useUnmailedAddress'

type Props = {
  user: Member
  /** The phone number in the text field, saved or not. */
  phoneNumber: string
  /** The e-mail address in the text field, saved or not. */
  invitationEmail: string
  saveInvitationEmail: (then: Pick<Change, 'onStored' | 'onRefused'>) => void
  isInvitation: boolean
  isFromChat: boolean
}

export function ContactButtons({user, phoneNumber, isInvitation, isFromChat, ...emailProps}: Props) {
  const navigation = useNavigation()
  const {uid, email} = user
  const mayChat = Rex.getConfig()?.chatEnabled && !isFromChat

  const message = () => {
    Analytics.logEvent('touch_manageUser_chatMessage', {user: uid})
    navigation.push('notificationDetails', {chatRecipient: user})
  }
  return (
    <View style={styles.buttons}>
      {isInvitation && !isFromChat ? <ResendButton {...emailProps} user={user} /> : null}
      {mayChat && !isInvitation ? <ContactButton text="Message" icon="suggestions" onPress={message} /> : null}
      {email ? <ContactButton text="Email" type="email" options={{emailAddress: email}} /> : null}
      {isPhoneNumber(phoneNumber) ? (
        <>
          <ContactButton text="Call" type="call" options={{phoneNumber}} />
          <ContactButton text="Text" type="sms" options={{smsRecipient: phoneNumber}} />
        </>
      ) : null}
    </View>
  )
}

const ContactButton = (props: ComponentProps<typeof Button>) => (
  <Button small flat outline style={styles.button} {...props} />
)

type ResendProps = Pick<Props, 'user' | 'invitationEmail' | 'saveInvitationEmail'>

/**
 * Sends the invitation again, to the address in the text field. In apps without chats, the button appears only if the
 * address was corrected after the last e-mail (`unsentEmail`).
 */
function ResendButton({user: {uid, email, firstName}, invitationEmail, saveInvitationEmail}: ResendProps) {
  const [sentTo, setSentTo] = useState<string>()
  const unsentEmail = useUnmailedAddress(uid)
  if (sentTo && sentTo === invitationEmail)
    return <Text style={styles.sent}>Sent another invitation email{firstName ? ` to ${firstName}` : ''} 👍</Text>

  if (!unsentEmail && !Rex.getConfig()?.chatEnabled) return null

  const undo = () => setSentTo(undefined)
  const send = () => {
    const sending = Database.sendInvitationEmails(
      {emails: [invitationEmail], resendToInvitationKey: uid},
      `invitation ${uid} ${invitationEmail}`,
    )
    void save(sending, {errorMessage: "We couldn't send the invitation. Please try again.", undo})
  }
  const resend = () => {
    Analytics.logEvent('touch_manageUser_resendUserInvitation', {user: uid})
    setSentTo(invitationEmail)
    if (invitationEmail === email) send()
    else saveInvitationEmail({onStored: send, onRefused: undo})
  }
  return (
    <ContactButton
      text={unsentEmail ? 'Send Invitation' : 'Resend Invitation'}
      icon="send"
      isIncomplete={!isEmail(invitationEmail)}
      onPress={resend}
    />
  )
}

const styles = StyleSheet.create({
  buttons: {flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8, marginTop: 16},
  button: {width: 'auto', minWidth: 100, margin: 0, paddingHorizontal: 8},
  sent: {width: '100%', fontSize: 16},
})
