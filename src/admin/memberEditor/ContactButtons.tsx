import {type ComponentProps, useState} from 'react'
import {StyleSheet, View} from 'react-native'
import type {Member} from '#/core/records'
import {isPhoneNumber} from '#/core/text'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Rex} from '#/services/Rex'
import {Button} from '#/ui/Button'
import {save} from '#/ui/save'
import {Text} from '#/ui/Text'
import {useNavigation} from '#/ui/useNavigation'
import {useUnsentAddress} from './useUnsentAddress'

type Props = {
  user: Member
  /** The number in the text field, stored or not. */
  phoneNumber: string
  isInvitation: boolean
  isFromChat: boolean
}

export function ContactButtons({user, phoneNumber, isInvitation, isFromChat}: Props) {
  const navigation = useNavigation()
  const {uid, email} = user
  const mayChat = Rex.getConfig()?.chatEnabled && !isFromChat

  const message = () => {
    Analytics.logEvent('touch_manageUser_chatMessage', {user: uid})
    navigation.push('notificationDetails', {chatRecipient: user})
  }
  return (
    <View style={styles.buttons}>
      {isInvitation && !isFromChat ? <ResendButton key={email} user={user} /> : null}
      {mayChat && !isInvitation ? <Way text="Message" icon="suggestions" onPress={message} /> : null}
      {email ? <Way text="Email" type="email" options={{emailAddress: email}} /> : null}
      {isPhoneNumber(phoneNumber) ? (
        <>
          <Way text="Call" type="call" options={{phoneNumber}} />
          <Way text="Text" type="sms" options={{smsRecipient: phoneNumber}} />
        </>
      ) : null}
    </View>
  )
}

const Way = (props: ComponentProps<typeof Button>) => <Button small flat outline style={styles.button} {...props} />

/** Mails the invitation again. In apps without chats it is there only for a corrected address. */
function ResendButton({user: {uid, email, firstName}}: Pick<Props, 'user'>) {
  const [isSent, setIsSent] = useState(false)
  const unsentAddress = useUnsentAddress(uid)
  if (isSent)
    return <Text style={styles.sent}>Sent another invitation email{firstName ? ` to ${firstName}` : ''} 👍</Text>

  if (!unsentAddress && !Rex.getConfig()?.chatEnabled) return null

  const resend = () => {
    if (!email) return
    Analytics.logEvent('touch_manageUser_resendUserInvitation', {user: uid})
    setIsSent(true)
    const sending = Database.sendInvitationEmails(
      {emails: [email], resendToInvitationKey: uid},
      `invitation ${uid} ${email}`,
    )
    void save(sending, {
      sentence: "We couldn't send the invitation. Please try again.",
      undo: () => setIsSent(false),
    })
  }
  return <Way text={unsentAddress ? 'Send Invitation' : 'Resend Invitation'} icon="send" onPress={resend} />
}

const styles = StyleSheet.create({
  buttons: {flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8, marginTop: 16},
  button: {width: 'auto', minWidth: 100, margin: 0, paddingHorizontal: 8},
  sent: {width: '100%', fontSize: 16},
})
