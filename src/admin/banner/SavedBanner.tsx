import {useState} from 'react'
import {StyleSheet} from 'react-native'
import type {Banner} from '#/core/records'
import {haptics} from '#/device/haptics'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Button} from '#/ui/Button'
import {HelpText} from '#/ui/HelpText'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {StatusMessage} from '#/ui/StatusMessage'
import {save} from '#/ui/save'
import {Text} from '#/ui/Text'

type Props = {banner: Banner; mayNotifyAll: boolean}

/** Confirms that the banner was saved, and offers to send its text as a notification, too. */
export function SavedBanner({banner: {active, text: title = ''}, mayNotifyAll}: Props) {
  const [isSent, setIsSent] = useState(false)
  const isActive = active === 'yes'
  const quote = <Text style={styles.quote}>"{title}"</Text>

  const send = async () => {
    haptics.success()
    Analytics.logEvent('touch_setBannerMessage_sendNotification', {title})
    setIsSent(true)
    // `undefined`: this notification replaces no scheduled one.
    const isAccepted = await save(Database.sendPushNotification({title}, undefined, 'banner'), {
      errorMessage: "We couldn't send your notification. Please try again.",
      undo: () => setIsSent(false),
    })
    // Marks this step of the tutorial for app creators as done.
    if (isAccepted) Database.addTask('sendPushNotification', 'done').catch(() => {})
  }

  return (
    <ScreenContainer title="Banner Message">
      {isSent ? (
        <>
          <StatusMessage
            type="success"
            message="Over the next few minutes, your notification will be sent to all users."
          />
          {quote}
        </>
      ) : (
        <StatusMessage
          type="success"
          message={isActive ? 'The banner message has been enabled.' : 'The banner message has been turned off.'}
        />
      )}
      {isActive && title.trim() && mayNotifyAll && !isSent ? (
        <>
          <Text style={styles.question}>Want to also send a notification to all your users?</Text>
          {quote}
          <Button text="Send Notification" icon="send" outline style={styles.send} onPress={send} />
          <HelpText text="This is recommended. Otherwise people will only see your message if they open the app." />
        </>
      ) : null}
    </ScreenContainer>
  )
}

const styles = StyleSheet.create({
  question: {marginTop: 30, fontSize: 18, textAlign: 'center'},
  quote: {marginVertical: 20, fontSize: 18, lineHeight: 24, fontWeight: 'bold', textAlign: 'center'},
  send: {marginBottom: 16},
})
