import dayjs from 'dayjs'
import {ScrollView, StyleSheet, View} from 'react-native'
import {Video} from '#/blocks/media/Video'
import type {Portal} from '#/core/records'
import {videosIn} from '#/core/videoLinks'
import type {NotificationDetails} from '#/data/inbox'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Util} from '#/services/Util'
import {headingColorOnWhite} from '#/ui/appColors'
import {Button} from '#/ui/Button'
import {LinkedText} from '#/ui/LinkedText'
import {openFeedOfMessage, openPortal} from '#/ui/openPortal'
import {palette} from '#/ui/palette'
import {useRead} from '#/ui/reading'
import {Text} from '#/ui/Text'
import {useNavigation} from '#/ui/useNavigation'
import {useFriendlyDate} from '#/ui/useToday'
import {build} from '#build/build'
import {InvoiceSection} from './InvoiceSection'

type Props = {
  message?: NotificationDetails
  invoiceID?: string
  isExpanded: boolean
  /** Missing if the message doesn't allow replies. */
  onReply?: () => void
}

/** The text of a message, with its links, screen, invoice and videos. */
export function NotificationContent({message = {}, invoiceID, isExpanded, onReply}: Props) {
  const navigation = useNavigation()
  const {title, body, url, timestamp, portalID, sender} = message
  const linkedPortal = useLinkedPortal(portalID)
  const friendlyDate = useFriendlyDate()
  // Admins may link their messages to any screen. A message that links to a screen but has no sender was sent
  // automatically, because of a post or comment in that screen's feed.
  const open = sender ? openPortal : openFeedOfMessage

  const openLink = (link: string) => {
    Analytics.logEvent('touch_notificationDetails_openedLink', {title, url: link})
    // Sign-up sheets don't work inside the app, so they open in the browser.
    if (link.includes(build.signUpSheetDomain)) Util.openURL(link)
    else navigation.push('webNav', {title: title || link, url: link})
  }

  return (
    <ScrollView style={styles.scroller} contentContainerStyle={styles.content} persistentScrollbar={isExpanded}>
      {timestamp ? (
        <Text style={styles.time}>
          Sent {friendlyDate(timestamp, {isLong: false})} at {dayjs(timestamp).format('h:mma')}
        </Text>
      ) : null}
      {title ? (
        <Text role="heading" aria-level={1} style={[styles.title, {color: headingColorOnWhite()}]}>
          {title}
        </Text>
      ) : null}
      {body ? <LinkedText text={body} pageTitle={title || undefined} style={styles.text} /> : null}
      <View style={styles.buttons}>
        {linkedPortal ? <Button text={linkedPortal.txtName} onPress={() => open(navigation, linkedPortal)} /> : null}
        {url ? <Button text="Open Link" icon="link" onPress={() => openLink(url)} /> : null}
      </View>
      {invoiceID ? <InvoiceSection invoiceID={invoiceID} /> : null}
      {onReply ? <Button text="Reply" outline onPress={onReply} /> : null}
      {[...new Set(videosIn([title, body, url].join(' ')))].map(video => (
        <Video key={video} source={{uri: video}} />
      ))}
    </ScrollView>
  )
}

/** The app's screen that a message links to. */
function useLinkedPortal(navName?: string): Portal | undefined {
  const {value} = useRead(async () => (navName ? Database.getPortalMetadata(navName) : null), [navName])
  return value && navName ? {...value, navName} : undefined
}

const styles = StyleSheet.create({
  scroller: {flex: 1},
  content: {padding: 20},
  time: {fontSize: 13, color: palette.textMuted},
  title: {marginTop: 6, fontSize: 22, fontWeight: 'bold', color: palette.textPrimary},
  text: {marginTop: 10, fontSize: 17, lineHeight: 24, color: palette.textPrimary},
  buttons: {marginTop: 20},
})
