import {StyleSheet} from 'react-native'
import {Database} from '#/services/Database'
import {LoadingOrErrorView} from '#/ui/LoadingOrErrorView'
import {useLive} from '#/ui/reading'
import {ScreenFrame} from '#/ui/ScreenFrame'
import {Text} from '#/ui/Text'
import {useAudienceNames} from '../useAudienceNames'
import {MessageHistory} from './MessageHistory'
import {MessagingHeaderAnimation} from './MessagingHeaderAnimation'
import {toSentMessages} from './messages'
import {useJustUpdated} from './useJustUpdated'

/** All notifications that the app's admins have sent, with the number of recipients. */
export function NotificationHistory() {
  const sent = useLive(show => Database.subscribeToGlobalNotifications(show), [])
  const names = useAudienceNames(
    Object.values(sent.value?.all ?? {}).flatMap(({audience}) => Object.keys(audience?.users ?? {})),
  )
  // True for half a second after each change: then the newest notification is highlighted.
  const justUpdated = useJustUpdated(sent.value)

  const history = sent.value === undefined ? undefined : toSentMessages(sent.value?.all ?? {})
  const entries = Object.values(history ?? {})
  const messageCount = entries.reduce((sum, {numberUsersSentTo = 0}) => sum + numberUsersSentTo, 0)

  return (
    <ScreenFrame title="Notification History">
      <MessageHistory
        top={
          <>
            <MessagingHeaderAnimation />
            {history ? null : <LoadingOrErrorView wait={sent} />}
            {entries.length > 1 ? (
              <Text style={styles.total}>
                We've delivered <Text style={{fontWeight: 'bold'}}>{messageCount.toLocaleString()} messages</Text> to
                your app's members for {entries.length.toLocaleString()} separate notifications you've sent.
              </Text>
            ) : null}
          </>
        }
        history={history}
        latestMessageJustUpdated={justUpdated}
        isNotifications
        names={names}
      />
    </ScreenFrame>
  )
}

const styles = StyleSheet.create({total: {marginTop: 16, fontSize: 16, textAlign: 'center'}})
